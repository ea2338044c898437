/** Draws a part of the page as it stands, twice as sharp as the screen, on a transparent ground. Nothing when it can't. */
export async function pictureOfElement(element: HTMLElement): Promise<HTMLCanvasElement | undefined> {
  // Outside the attempt: without the renderer there would be no picture at all, which the caller must hear of.
  const { default: html2canvas } = await import('html2canvas');
  try {
    return await html2canvas(element, {
      scale: 2,
      backgroundColor: null,
      useCORS: true,
      logging: false,
      // The renderer copies the document first, with every page that waits hidden in it.
      ignoreElements: (other) => isBeside(other, element),
      onclone: (_document, copy) => {
        // A number that is still counting up is drawn as what it counts to.
        for (const number of copy.querySelectorAll<HTMLElement>('[data-target]'))
          number.textContent = number.dataset.target ?? '';
      },
    });
  } catch (error) {
    console.error('Error creating image for', element, error);
    return undefined;
  }
}

/** What stands in a shadow root is kept: the element may be slotted into it. */
const isBeside = (other: Element, element: Element): boolean =>
  document.body.contains(other) && !other.contains(element) && !element.contains(other);
