import type { jsPDF } from 'jspdf';
import { pictureOfElement } from '../../../global/share/element-picture';

/** In points, on US Letter. */
const [PAGE_WIDTH, PAGE_HEIGHT, MARGIN, PICTURE_WIDTH] = [612, 792, 10, 400];

/** Dots of a painted line in each point. */
const SHARPNESS = 4;

interface PdfPage {
  subtitle?: string;
  content: HTMLElement;
}

/** A page for each part of the screen, under the same two lines. A part that can't be drawn is left out. */
export async function buildSummaryPdf(title: string, period: string, pages: PdfPage[]): Promise<Blob> {
  const pdf = new (await import('jspdf')).jsPDF({ unit: 'pt', format: 'letter', compress: true });
  let isBlank = true;
  for (const [index, { subtitle, content }] of pages.entries()) {
    if (index) pdf.addPage();
    let top = writeLine(pdf, title, 2 * MARGIN, 16, 'bold');
    top = writeLine(pdf, period, top, 12, 'normal') + MARGIN;
    const picture = await pictureOfElement(content);
    if (!picture?.height) continue;
    if (subtitle) top = writeLine(pdf, subtitle, top, 14, 'bold');
    // A tall picture is made smaller rather than cut.
    const scale = Math.min(PICTURE_WIDTH / picture.width, (PAGE_HEIGHT - MARGIN - top) / picture.height);
    const [width, height] = [picture.width * scale, picture.height * scale];
    // In small letters the format isn't known for a canvas, and a JPEG would be black where the picture is transparent.
    pdf.addImage(picture, 'PNG', (PAGE_WIDTH - width) / 2, top, width, height, undefined, 'FAST');
    isBlank = false;
  }
  if (isBlank) throw new Error('Failed to create PDF document');
  return pdf.output('blob');
}

/** What the format's own font can write. A name such as "Łukasz", or most languages' headings, would come out as noise. */
const LATIN_TEXT = /^[ -~\u00a0-\u00ff]*$/;

/** Writes a centred line, and answers where the next one begins. */
function writeLine(pdf: jsPDF, text: string, top: number, size: number, style: 'bold' | 'normal'): number {
  if (LATIN_TEXT.test(text)) {
    pdf
      .setFont('helvetica', style)
      .setFontSize(size)
      .text(text, PAGE_WIDTH / 2, top, { align: 'center', baseline: 'top' });
  } else {
    const picture = paintLine(text, size * SHARPNESS, style);
    const [width, height] = [picture.width / SHARPNESS, picture.height / SHARPNESS];
    pdf.addImage(picture, 'PNG', (PAGE_WIDTH - width) / 2, top, width, height, undefined, 'FAST');
  }
  return top + size + 5;
}

/** In the page's font, with the device's own for the letters that it lacks. */
function paintLine(text: string, size: number, style: 'bold' | 'normal'): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  const font = `${style} ${size}px ${getComputedStyle(document.body).fontFamily}`;
  context.font = font;
  const { width, fontBoundingBoxAscent: ascent, fontBoundingBoxDescent: descent } = context.measureText(text);
  canvas.width = Math.ceil(width);
  canvas.height = Math.ceil(ascent + descent);
  // Another size takes the font away.
  context.font = font;
  context.fillText(text, 0, ascent);
  return canvas;
}
