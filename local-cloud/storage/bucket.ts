import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { CAPTION_LANGUAGES } from '../content/complete-workout';
import { drawPictureForPath } from '../pictures/draw-picture';
import { contentTypeOf, extensionOf } from '../server/file-types';
import { readFileInside } from '../server/files';

export interface StoredFile {
  body: Buffer;
  contentType: string;
}

const folderOf = (name: string) => fileURLToPath(new URL(`../${name}/`, import.meta.url));

const voicesFolder = folderOf('voices');
const mediaFolder = folderOf('media');

/** The asset bucket: uploads, spoken voice cues, and pictures drawn for their slug. */
export class AssetBucket {
  private readonly uploads = new Map<string, StoredFile>();
  private contentPaths = new Set<string>();

  /** Tells which files belong to the content. */
  setContentPaths(paths: string[]): void {
    this.contentPaths = new Set([...paths, ...voicePaths()]);
  }

  /** The paths of all files below a folder. */
  list(folder: string): string[] {
    return [...new Set([...this.contentPaths, ...this.uploads.keys()])]
      .filter((path) => path.startsWith(folder))
      .sort();
  }

  upload(path: string, file: StoredFile): void {
    this.uploads.set(path, file);
  }

  remove(path: string): boolean {
    return this.uploads.delete(path);
  }

  /** The file, if there is one. */
  async find(path: string): Promise<StoredFile | null> {
    const upload = this.uploads.get(path);
    if (upload) return upload;
    return (await findOwnFile(path)) ?? (this.contentPaths.has(path) ? this.substitute(path) : null);
  }

  /**
   * The file, or a generic one of its kind: a workout refuses to play when a single file of its first item is missing.
   * Partner logos have no substitute, since the pages leave out those that don't load.
   */
  async findOrSubstitute(path: string): Promise<StoredFile | null> {
    // The trainers speak English only.
    const englishVoice = path
      .replace(/^voices\/[^/]+\//, 'voices/en/')
      // One recording of the assessments' cues serves every generated voice.
      .replace(/^ai-audio\/[^/]+\/[^/]+\//, 'ai-audio/');
    return (await this.find(path)) ?? (await findOwnFile(englishVoice)) ?? this.substitute(path);
  }

  private async substitute(path: string): Promise<StoredFile | null> {
    if (path.startsWith('images/')) {
      return { body: Buffer.from(drawPictureForPath(path)), contentType: contentTypeOf('picture.svg') };
    }
    const name = genericFile(path);
    const body = name && (await readFileInside(mediaFolder, name));
    return body ? { body, contentType: contentTypeOf(name) } : null;
  }
}

/** Voice cues, exercise clips and music lie here under their own path. */
async function findOwnFile(path: string): Promise<StoredFile | null> {
  const [, folder, name] = path.match(/^(voices|video|music|ai-audio)\/(.+)$/) ?? [];
  // The scripts that make these files lie beside them.
  if (!folder || !['mp3', 'mp4', 'json'].includes(extensionOf(path))) return null;
  const body = await (folder === 'voices' ? readFileInside(voicesFolder, name) : readFileInside(mediaFolder, path));
  return body && { body, contentType: contentTypeOf(path) };
}

function genericFile(path: string): string | undefined {
  if (extensionOf(path) === 'mp4') return path.startsWith('video/') ? 'exercise.mp4' : 'class.mp4';
  if (extensionOf(path) === 'mp3') return path.startsWith('meditations/') ? 'meditation.mp3' : 'cue.mp3';
  if (extensionOf(path) === 'vtt') return `captions/${captionLanguageOf(path)}.vtt`;
  return undefined;
}

/** Captions lie beside their class as `<slug>.<language>.vtt`. */
function captionLanguageOf(path: string): string {
  return Object.keys(CAPTION_LANGUAGES).find((language) => path.endsWith(`.${language}.vtt`)) ?? 'en';
}

function voicePaths(): string[] {
  const files = readdirSync(voicesFolder, { recursive: true, encoding: 'utf8' });
  return files.filter((name) => extensionOf(name) === 'mp3').map((name) => `voices/${name.replaceAll('\\', '/')}`);
}
