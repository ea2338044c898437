/** Copies of videos in the page's memory, whose pictures the detector may read wherever they came from. */
export class LocalClips {
  private copies = new Map<string | Blob, string>();
  private downloads = new AbortController();

  /** The address of the copy. A link is downloaded once; it fails when that does. */
  async addressOf(source: string | Blob): Promise<string> {
    const address =
      this.copies.get(source) ?? URL.createObjectURL(typeof source === 'string' ? await this.download(source) : source);
    this.copies.set(source, address);
    return address;
  }

  /** Frees the copies, and gives up a download that is under way. */
  release() {
    this.downloads.abort();
    for (const address of this.copies.values()) URL.revokeObjectURL(address);
    this.copies.clear();
  }

  private async download(url: string): Promise<Blob> {
    const response = await fetch(url, { mode: 'cors', signal: this.downloads.signal });
    if (!response.ok) throw new Error(`Failed to fetch video: ${response.statusText}`);
    return response.blob();
  }
}
