import { cloudStorage } from '../cloud/firebase';

interface ImagePlace {
  bucket: string;
  path: string;
}

const LARGEST_IMAGE_BYTES = 5 * 1024 * 1024;

/** Without a network the library would go on trying for ten minutes. */
const UPLOAD_PATIENCE_MS = 30_000;

/** What every member's browser shows, whatever the ending of the path says. */
export const IMAGE_TYPES = ['image/jpeg', 'image/png', 'image/webp'];

/** Why a file can't be a content image; nothing when it can. */
export function imageFault({ type, size }: Pick<File, 'type' | 'size'>): string | undefined {
  if (!IMAGE_TYPES.includes(type)) return 'Please choose a JPEG, PNG or WebP image.';
  return size > LARGEST_IMAGE_BYTES ? 'This image is larger than 5 MB.' : undefined;
}

/** An address that no cache knows, since a new image takes the old one's path. Rejects where there is no image. */
export async function storedImageUrl(place: ImagePlace): Promise<string> {
  const { library, file } = await reach(place);
  const address = new URL(await library.getDownloadURL(file));
  address.searchParams.set('update', String(Date.now()));
  return address.href;
}

export async function uploadImage(place: ImagePlace, image: File, onProgress: (percent: number) => void) {
  const { library, file } = await reach(place);
  file.storage.maxUploadRetryTime = UPLOAD_PATIENCE_MS;
  const upload = library.uploadBytesResumable(file, image);
  upload.on('state_changed', ({ bytesTransferred, totalBytes }) => onProgress((bytesTransferred / totalBytes) * 100));
  await upload;
}

async function reach({ bucket, path }: ImagePlace) {
  const [storage, library] = await Promise.all([cloudStorage?.(), import('firebase/storage')]);
  if (!storage) throw new Error('This page has no storage');
  return { library, file: library.ref(library.ref(storage, `gs://${bucket}/`), path) };
}
