let open: Promise<boolean> | undefined;

/** The question whether to discard what was typed, as long as it is open. It resolves to whether to. */
export const discardQuestion = (): Promise<boolean> | undefined => open;

export function asDiscardQuestion(answer: Promise<boolean>): Promise<boolean> {
  open = answer;
  const close = () => {
    if (open === answer) open = undefined;
  };
  answer.then(close, close);
  return answer;
}
