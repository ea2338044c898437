/**
 * Paints a drawing of the page into a PNG of the size that its attributes give. A drawing that is loaded as a picture
 * can reach nothing outside itself, so it first gets its own copy of the pictures, fonts and colours that it uses.
 */
export async function svgToPng(svg: SVGSVGElement): Promise<Blob> {
  const copy = svg.cloneNode(true) as SVGSVGElement;
  embedColors(copy, getComputedStyle(svg));
  await Promise.all([embedFonts(copy), ...Array.from(copy.querySelectorAll('image'), embedPicture)]);
  const address = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(copy))}`;

  const size = { width: svg.width.baseVal.value, height: svg.height.baseVal.value };
  // Safari leaves out what a drawing embeds when it paints it for the first time.
  await paint(address, size);
  const canvas = await paint(address, size);
  return new Promise((resolve, reject) =>
    canvas.toBlob((png) => (png ? resolve(png) : reject(new Error('the drawing gave no picture')))),
  );
}

async function paint(address: string, size: { width: number; height: number }): Promise<HTMLCanvasElement> {
  const picture = Object.assign(new Image(), { src: address });
  await picture.decode();
  const canvas = Object.assign(document.createElement('canvas'), size);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, size.width, size.height);
  return canvas;
}

function embedColors(svg: SVGSVGElement, theme: CSSStyleDeclaration) {
  for (const [, token] of svg.outerHTML.matchAll(/var\((--[\w-]+)/g)) {
    svg.style.setProperty(token, theme.getPropertyValue(token));
  }
}

async function embedPicture(image: SVGImageElement) {
  const picture = await fetchAsDataUrl(image.href.baseVal);
  if (picture) image.setAttribute('href', picture);
  else image.remove();
}

async function embedFonts(svg: SVGSVGElement) {
  const faces = Array.from(document.styleSheets)
    // The rules of other hosts can't be read.
    .filter(({ href }) => !href || new URL(href).origin === location.origin)
    .flatMap(({ cssRules }) => Array.from(cssRules))
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .map(async ({ cssText }) => {
      const address = cssText.match(/url\("?([^")]+)/)?.[1];
      const font = address && (await fetchAsDataUrl(address));
      return font ? cssText.replace(address, font) : '';
    });
  const style = document.createElementNS(svg.namespaceURI, 'style');
  style.textContent = (await Promise.all(faces)).join('');
  svg.append(style);
}

const FETCH_PATIENCE_MS = 8000;

/** Nothing when the file can't be had: a card without its backdrop is better than none. */
async function fetchAsDataUrl(address: string): Promise<string | undefined> {
  if (address.startsWith('data:')) return address;
  try {
    const response = await fetch(address, { signal: AbortSignal.timeout(FETCH_PATIENCE_MS) });
    if (!response.ok) throw new Error(`status ${response.status}`);
    return await toDataUrl(await response.blob());
  } catch (error) {
    console.warn('left out of the picture:', address, error);
    return undefined;
  }
}

export function toDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}
