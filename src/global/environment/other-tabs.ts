import { sleep } from '../utils/sleep';

type Message = 'who is at work?' | 'looking' | 'at work' | 'idle';

/** A tab answers at once that it looks; one that doesn't isn't there. */
const FIRST_ANSWER_MS = 300;
const LAST_ANSWER_MS = 3000;

let channel: BroadcastChannel | undefined;

/** From now on the other tabs hear whether somebody would lose something here. */
export function answerOtherTabs(isAtWork: () => Promise<boolean>) {
  if (channel || typeof BroadcastChannel === 'undefined') return;
  channel = new BroadcastChannel('tabs-at-work');
  const say = (message: Message) => channel?.postMessage(message);
  channel.addEventListener('message', async ({ data }: MessageEvent<Message>) => {
    if (data !== 'who is at work?') return;
    say('looking');
    say((await isAtWork()) ? 'at work' : 'idle');
  });
}

/** Whether something runs or waits in another tab that ends with this one's session. */
export async function isAnotherTabAtWork(): Promise<boolean> {
  if (!channel) return false;
  const heard: Message[] = [];
  const count = (message: Message) => heard.filter((each) => each === message).length;
  const listen = ({ data }: MessageEvent<Message>) => void heard.push(data);
  channel.addEventListener('message', listen);
  channel.postMessage('who is at work?' satisfies Message);
  for (let waited = 0; waited < LAST_ANSWER_MS && !count('at work'); waited += FIRST_ANSWER_MS) {
    await sleep(FIRST_ANSWER_MS);
    if (count('idle') === count('looking')) break;
  }
  channel.removeEventListener('message', listen);
  // Who is still looking waits for the cloud to take a change.
  return count('at work') > 0 || count('idle') < count('looking');
}
