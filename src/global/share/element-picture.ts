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
      onclone: (_document, copy) => prepareCopy(copy),
    });
  } catch (error) {
    console.error('Error creating image for', element, error);
    return undefined;
  }
}

/** What stands in a shadow root is kept: the element may be slotted into it. So are styles, which bring the fonts. */
const isBeside = (other: Element, element: Element): boolean =>
  document.body.contains(other) &&
  !other.contains(element) &&
  !element.contains(other) &&
  !other.matches('link, style');

/** How a browser states a colour that was mixed, which the renderer can't read. */
const MIXED_COLOR = /color\(srgb ([\d.e-]+) ([\d.e-]+) ([\d.e-]+)(?: \/ ([\d.e-]+))?\)/g;

const toRgba = (_color: string, red: string, green: string, blue: string, alpha = '1') =>
  `rgba(${[red, green, blue].map((share) => Math.round(Number(share) * 255))},${alpha})`;

/** Every part of the copy carries its computed style with it. */
function prepareCopy(copy: HTMLElement) {
  for (const part of copy.querySelectorAll<HTMLElement>('[style*="color(srgb"]')) {
    // With reduced motion everything has a brief transition, during which the old colour would still be read.
    part.style.cssText = `${part.style.cssText.replace(MIXED_COLOR, toRgba)} transition-property: none;`;
  }
  // A number that is still counting up is drawn as what it counts to.
  for (const number of copy.querySelectorAll<HTMLElement>('[data-target]')) {
    number.textContent = number.dataset.target ?? '';
  }
  for (const photo of copy.querySelectorAll('img')) if (photo.style.objectFit === 'cover') frame(photo);
}

/** The renderer squeezes a photo into its box. In a frame it can be larger, and is cut. */
function frame(photo: HTMLImageElement) {
  const { naturalWidth, naturalHeight, clientWidth, clientHeight } = photo;
  if (!naturalWidth || !naturalHeight) return;
  const scale = Math.max(clientWidth / naturalWidth, clientHeight / naturalHeight);
  const box = document.createElement('div');
  box.style.cssText = `${photo.style.cssText} display: flex; place-content: center; align-items: center; overflow: hidden;`;
  photo.replaceWith(box);
  box.append(photo);
  photo.style.cssText = `all: initial; flex: none; width: ${naturalWidth * scale}px; height: ${naturalHeight * scale}px;`;
}
