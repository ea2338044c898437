import type { AssetPreloader } from '../records';
import { LoadQueue, type Turn } from './load-queue';

/** Where the files of one kind of media lie, and which of them can be played without the network. */
export class AssetCache {
  /** Remote address to the place of the preloaded copy. */
  storedAssetPaths = new Map<string, string>();
  loadingAssetPath = new Map<string, boolean>();
  /** Files whose names the workout needs whatever its exercises are. */
  defaultAssets: string[] = [];
  /** Grows whenever the place of some file changes. */
  version = 0;

  /** Copies that this page holds in memory until they are released. */
  private objectUrls = new Set<string>();
  private isReleased = false;

  /** The line that all files of the workout share. */
  queue = new LoadQueue();

  constructor(
    public baseAssetUrl: string,
    public assetPath = '',
  ) {}

  url(file: string) {
    const name = this.removeSlashes(file);
    return name.includes(this.baseAssetUrl) ? name : `${this.removeSlashes(this.folder)}/${name}`;
  }

  /** Where to play the file from. Native players are given the remote address: they know their own copies. */
  getLocation(url: string, platform?: string) {
    return platform && platform !== 'web' ? url : (this.storedAssetPaths.get(url) ?? url);
  }

  removeSlashes(text: string) {
    return text.replace(/^\//, '').replace(/\/$/, '');
  }

  isDownloaded(url: string) {
    return this.storedAssetPaths.has(url);
  }

  /** Loads a file once. Who asks while it is loading gets nothing yet and plays it from its remote address. */
  async preload(url: string, loader?: AssetPreloader): Promise<string | undefined> {
    if (!url.includes(this.baseAssetUrl)) {
      return url;
    }
    if (this.loadingAssetPath.get(url)) {
      return this.storedAssetPaths.get(url);
    }
    try {
      if (loader) {
        this.loadingAssetPath.set(url, true);
        this.store(url, await this.queue.load(url, () => loader(url)));
      } else {
        await this.preloadWebAsset(url);
      }
      return this.storedAssetPaths.get(url);
    } catch (error) {
      console.error('Preload error for URL:', url, error);
      throw error;
    } finally {
      this.loadingAssetPath.delete(url);
    }
  }

  async preloadWebAsset(url: string): Promise<string | undefined> {
    if (this.isDownloaded(url) || this.loadingAssetPath.get(url)) {
      return this.storedAssetPaths.get(url);
    }
    this.loadingAssetPath.set(url, true);
    try {
      const body = await this.queue.load(url, (turn) => this.download(url, turn));
      // A load may end after its workout; nobody would release its copy any more.
      if (!body || this.isReleased) {
        return undefined;
      }
      const objectUrl = URL.createObjectURL(body);
      this.objectUrls.add(objectUrl);
      this.store(url, objectUrl);
      return objectUrl;
    } finally {
      this.loadingAssetPath.delete(url);
    }
  }

  private async download(url: string, turn: Turn): Promise<Blob> {
    // Asked for as players do it, what has arrived of a clip is kept by browsers: a player that takes over goes on there.
    const headers: HeadersInit = url.endsWith('.mp4') ? { Range: 'bytes=0-' } : {};
    const response = await fetch(url, { headers, ...turn }).catch((error) => {
      if (!turn.signal.aborted) console.error('Error preloading', url, error);
      throw error;
    });
    if (!response.ok) {
      console.error('Failed to load asset:', url, 'Status:', response.status);
      throw new Error(`Failed to load ${url}, status: ${response.status}`);
    }
    const noteArrival = new TransformStream<Uint8Array, Uint8Array>({
      transform: (bytes, arrived) => {
        this.queue.noteArrival(turn);
        arrived.enqueue(bytes);
      },
    });
    return new Response(response.body?.pipeThrough(noteArrival), { headers: response.headers }).blob();
  }

  /**
   * Forgets where the copies are, so that every file plays from its remote address again. The copies themselves stay:
   * the congratulation at the end of a workout is still being played from one.
   */
  clearStoredURLs() {
    this.storedAssetPaths.clear();
    this.loadingAssetPath.clear();
    this.version += 1;
  }

  /** Gives the memory of all copies back. Nothing of this cache may be playing any more. */
  releaseObjectURLs() {
    this.isReleased = true;
    this.clearStoredURLs();
    for (const objectUrl of this.objectUrls) {
      URL.revokeObjectURL(objectUrl);
    }
    this.objectUrls.clear();
  }

  protected get folder() {
    return this.assetPath;
  }

  private store(url: string, location: string | undefined) {
    if (location && !this.isReleased) {
      this.storedAssetPaths.set(url, location);
      this.version += 1;
    }
  }
}

export class VideoAssets extends AssetCache {
  override defaultAssets = ['break.mp4'];

  constructor(baseAssetUrl: string, videoType: string) {
    super(baseAssetUrl, `${baseAssetUrl}/video/${videoType}`);
  }
}

export class ImageAssets extends AssetCache {
  override defaultAssets = ['first-frame/break.jpg', 'middle-frame/break.jpg'];

  constructor(baseAssetUrl: string) {
    super(baseAssetUrl, `${baseAssetUrl}/images/exercises/standard`);
  }
}

/** Files of any other kind, kept under their full addresses. */
export class UrlAssets extends AssetCache {}
