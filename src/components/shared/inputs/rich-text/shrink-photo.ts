/** Wider than any column that shows rich text. */
const LONGEST_SIDE = 1024;
const SMALLEST_LONGEST_SIDE = 256;

/** Leaves room for several photos in one document. */
export const PHOTO_BYTES = 150_000;

const SHRINK_STEP = 0.75;
const QUALITY = 0.8;

/**
 * A picture as a data URL that is small enough to travel inside a text. Rejects for a file that the browser can't read
 * as a picture.
 */
export async function shrinkPhoto(file: Blob): Promise<string> {
  const photo = await decode(file);
  let side = Math.min(LONGEST_SIDE, Math.max(photo.naturalWidth, photo.naturalHeight));
  // A logo keeps its transparency and sharp edges, as long as that is small enough.
  let address = draw(photo, side, file.type === 'image/jpeg' ? 'image/jpeg' : 'image/png');
  for (; address.length > PHOTO_BYTES; side *= SHRINK_STEP) {
    address = draw(photo, side, 'image/jpeg');
    if (side <= SMALLEST_LONGEST_SIDE) break;
  }
  return address;
}

async function decode(file: Blob): Promise<HTMLImageElement> {
  const photo = new Image();
  photo.src = URL.createObjectURL(file);
  await photo.decode().finally(() => URL.revokeObjectURL(photo.src));
  return photo;
}

function draw(photo: HTMLImageElement, longestSide: number, type: 'image/png' | 'image/jpeg'): string {
  const scale = longestSide / Math.max(photo.naturalWidth, photo.naturalHeight);
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(photo.naturalWidth * scale));
  canvas.height = Math.max(1, Math.round(photo.naturalHeight * scale));
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  if (type === 'image/jpeg') {
    // What is transparent would turn black.
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
  }
  context.drawImage(photo, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL(type, QUALITY);
}
