/** What the page has loaded, as text for a copy of it that can't load anything itself. */

/** In the order in which they apply. Those of other hosts can't be read. */
const pageRules = (): CSSRule[] =>
  Array.from(document.styleSheets)
    .filter(({ href }) => !href || new URL(href).origin === location.origin)
    .flatMap(({ cssRules }) => Array.from(cssRules));

const isFontFace = (rule: CSSRule) => rule instanceof CSSFontFaceRule;

/** The page's font faces with their files inside. */
export async function embeddedFontCss(): Promise<string> {
  const faces = pageRules()
    .filter(isFontFace)
    .map(async ({ cssText }) => {
      const address = cssText.match(/url\("?([^")]+)/)?.[1];
      const font = address && (await fetchAsDataUrl(address));
      return font ? cssText.replace(address, font) : '';
    });
  return (await Promise.all(faces)).join('');
}

/** All of the page's styles, the fonts among them. */
export async function embeddedPageCss(): Promise<string> {
  const rules = pageRules().filter((rule) => !isFontFace(rule));
  return (await embeddedFontCss()) + rules.map(({ cssText }) => cssText).join('');
}

const FETCH_PATIENCE_MS = 8000;

/** Nothing when the file can't be had: a card without its backdrop is better than none. */
export async function fetchAsDataUrl(address: string): Promise<string | undefined> {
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
