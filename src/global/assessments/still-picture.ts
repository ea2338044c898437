const SIZE = 32;

/** Tells a camera that hangs from one in front of which little happens: no sensor gives the very same picture twice. */
export class StillPicture {
  private context = Object.assign(document.createElement('canvas'), { width: SIZE, height: SIZE }).getContext('2d', {
    willReadFrequently: true,
  });
  private before?: string;

  /** Whether the video shows what it showed when this was last asked. */
  isSameAsBefore(video: HTMLVideoElement): boolean {
    if (!this.context) return false;
    // Single pixels: an average would hide what little has changed.
    this.context.imageSmoothingEnabled = false;
    this.context.drawImage(video, 0, 0, SIZE, SIZE);
    const pixels = this.context.getImageData(0, 0, SIZE, SIZE).data;
    const { before } = this;
    this.before = pixels.join();
    // Some browsers hide what a canvas holds behind plain white.
    return this.before === before && pixels.some((value) => value !== 255);
  }
}
