import type { jsPDF } from 'jspdf';
import { pictureOfElement } from '../../../global/share/element-picture';

/** In points, on US Letter. */
const [PAGE_WIDTH, PAGE_HEIGHT, MARGIN, PICTURE_WIDTH] = [612, 792, 10, 400];

export interface PdfPage {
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

/** Writes a centred line, and answers where the next one begins. */
function writeLine(pdf: jsPDF, text: string, top: number, size: number, style: 'bold' | 'normal'): number {
  pdf
    .setFont('helvetica', style)
    .setFontSize(size)
    .text(text, PAGE_WIDTH / 2, top, { align: 'center', baseline: 'top' });
  return top + size + 5;
}
