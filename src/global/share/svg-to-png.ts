import { embeddedFontCss, fetchAsDataUrl } from './embed';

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
  const picture = new Image();
  // Firefox may decode a drawing before it has the drawings in it.
  await new Promise((onload, onerror) => Object.assign(picture, { onload, onerror, src: address }));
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
  const style = document.createElementNS(svg.namespaceURI, 'style');
  style.textContent = await embeddedFontCss();
  svg.append(style);
}
