/*
 * Shows the image stored at one path of a bucket as a button, or an invitation to upload where
 * none is found. A tap leads through choosing a file, checking it and uploading it to that same
 * path, after which the image's address is looked up again. The button is disabled exactly while
 * uploadProgress has a value, so one upload runs at a time.
 */
import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import {
  IMAGE_TYPES,
  imageFault,
  storedImageUrl,
  uploadImage,
} from '../../../../../global/content-administration/stored-images';
import { deployment } from '../../../../../global/deployment/deployment';
import { showErrorToast } from '../../../../../global/toast/toast';
import { chooseFile } from '../../../../../global/ui/choose-file';

/** The image at one path of a bucket. A tap replaces it, at once and for members too. */
@Component({ tag: 'upload-image-to-gcs', styleUrl: 'upload-image-to-gcs.css' })
export class UploadImageToGcs {
  /** The public assets unless given. */
  @Prop() gcsBucket: string = deployment.assetsBucket;

  /** The path inside the bucket. */
  @Prop() gcsAddress!: string;

  @State() imageUrl = '';

  /** Percent; nothing while no upload runs. */
  @State() uploadProgress?: number;

  componentWillLoad() {
    // Not awaited, so the first drawing doesn't wait for the lookup and shows the invitation until
    // an address is there.
    void this.loadImage();
  }

  @Watch('gcsAddress')
  async loadImage() {
    // The path may change during the lookup. An answer for the former path is then dropped below,
    // so a slow one can't replace the newer image.
    const path = this.gcsAddress;
    const imageUrl = await storedImageUrl({ bucket: this.gcsBucket, path }).catch((error) => {
      console.debug('No image found at the address or error occurred:', error);
      return '';
    });
    if (path === this.gcsAddress) this.imageUrl = imageUrl;
  }

  private upload = async () => {
    const image = await chooseFile(IMAGE_TYPES.join());
    if (!image) return;
    const fault = imageFault(image);
    if (fault) return showErrorToast(fault);

    this.uploadProgress = 0;
    try {
      await uploadImage({ bucket: this.gcsBucket, path: this.gcsAddress }, image, (percent) => {
        // A report that comes after the upload has ended would otherwise bring back the progress
        // line and disable the button for good.
        if (this.uploadProgress !== undefined) this.uploadProgress = percent;
      });
      // The path is the same as before, so the watcher doesn't run and the new image has to be
      // looked up here.
      await this.loadImage();
    } catch (error) {
      console.error('Upload failed:', error);
      void showErrorToast('The image was not uploaded.');
    } finally {
      this.uploadProgress = undefined;
    }
  };

  render() {
    const { imageUrl, uploadProgress } = this;
    return (
      <Host>
        <button
          type="button"
          class={{ filled: Boolean(imageUrl) }}
          disabled={uploadProgress !== undefined}
          onClick={this.upload}
        >
          {imageUrl ? (
            <img src={imageUrl} alt="Replace" />
          ) : (
            [
              <strong>Upload Image</strong>,
              <ion-icon name="cloud-upload-outline" aria-hidden="true" />,
              <span>Click here to upload an image</span>,
              <small>Recommended size: 480x300 pixels, 5 MB max</small>,
            ]
          )}
        </button>
        {uploadProgress !== undefined && <p role="status">Uploading: {uploadProgress.toFixed(2)}%</p>}
      </Host>
    );
  }
}
