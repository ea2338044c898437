import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import Quill, { type Delta } from 'quill';
import { sanitizeHtml } from '../../../../global/html/sanitize';
import { showErrorToast } from '../../../../global/toast/toast';
import { translate } from '../../../../global/translations/translate';
import { chooseFile } from '../../../../global/ui/choose-file';
import { confirmImageUpload } from './confirm-image-upload';
import { shrinkPhoto } from './shrink-photo';
import { bytesOf, RICH_TEXT_BYTES } from './text-room';

/** These are stored in the text, so they can't be tokens of the theme. */
const TEXT_COLORS = ['#cc5a00', '#0a8ee6', '#28bb50', '#d63031', '#2980b9', '#6d1f87', '#ed26e7'];

const TOOLBAR = [
  [{ color: TEXT_COLORS }],
  ['bold', 'italic', 'underline', 'strike'],
  [{ header: 1 }, { header: 2 }, { header: 3 }],
  [{ size: ['small', false, 'large', 'huge'] }, { font: [] }, { align: [] }],
  [{ list: 'ordered' }, { list: 'bullet' }],
  [{ indent: '-1' }, { indent: '+1' }],
  ['clean', 'link', 'image'],
];

/** Edits what `quill-viewer` shows. Photos travel inside the text, so they are shrunk and the text has a limit. */
@Component({ tag: 'kv-rich-text-editor', styleUrl: 'kv-rich-text-editor.css' })
export class KvRichTextEditor {
  /** The markup to start from. For another text, give the element another `key`. */
  @Prop() html?: string;

  /** Shown while there is no text, and what a screen reader calls the field. */
  @Prop() placeholder = '';

  /** A change that would make the markup larger than this is refused. See `roomFor`. */
  @Prop() maxBytes = RICH_TEXT_BYTES;

  /** The markup after each change; the empty text when nothing is left. */
  @Event() kvTextChange!: EventEmitter<string>;

  private area!: HTMLElement;
  private quill!: Quill;
  private bytes = 0;

  componentDidLoad() {
    const quill = new Quill(this.area.appendChild(document.createElement('div')), {
      theme: 'snow',
      bounds: this.area,
      placeholder: this.placeholder,
      modules: {
        toolbar: { container: TOOLBAR, handlers: { image: this.choosePhoto } },
        // Photos that are dropped or pasted.
        uploader: { handler: (_range: unknown, files: File[]) => this.insertPhotos(files) },
        // The tab key leads on to the next control; the toolbar indents.
        keyboard: { bindings: { tab: null } },
      },
    });
    this.quill = quill;
    quill.setContents(quill.clipboard.convert({ html: sanitizeHtml(this.html) }), 'silent');
    quill.history.clear();
    this.bytes = bytesOf(this.markup());
    quill.on('text-change', this.changed);
    this.nameControls();
    // What Escape has closed here, the UI kit would take for the dialog around it.
    this.area.addEventListener('keydown', (key) => {
      if (key.key === 'Escape' && key.defaultPrevented) key.stopPropagation();
    });
  }

  private nameControls() {
    const { root } = this.quill;
    root.role = 'textbox';
    root.ariaMultiLine = 'true';
    root.ariaLabel = this.placeholder;
    for (const select of this.area.querySelectorAll('select')) {
      const picker = select.previousElementSibling?.querySelector('.ql-picker-label');
      picker?.setAttribute('aria-label', select.className.replace('ql-', ''));
    }
    this.area.querySelector('.ql-tooltip input')?.setAttribute('aria-label', translate('ENTER_URL'));
  }

  private markup(): string {
    return this.quill.getLength() > 1 ? this.quill.root.innerHTML : '';
  }

  private changed = (_change: Delta, before: Delta) => {
    const markup = this.markup();
    const bytes = bytesOf(markup);
    // A text that is too large already can still be cut.
    if (bytes > this.maxBytes && bytes > this.bytes) {
      this.quill.updateContents(this.quill.getContents().diff(before), 'silent');
      void showErrorToast(translate('RICH_TEXT_TOO_LARGE'));
      return;
    }
    this.bytes = bytes;
    this.kvTextChange.emit(markup);
  };

  private choosePhoto = async () => {
    const photo = (await confirmImageUpload()) && (await chooseFile('image/*'));
    if (photo) await this.insertPhotos([photo]);
  };

  private async insertPhotos(files: File[]) {
    for (const file of files) {
      const photo = await shrinkPhoto(file).catch(() => void showErrorToast(translate('IMAGE_NOT_READABLE')));
      if (!photo) continue;
      // With the focus the cursor comes back to where it stood before the question.
      const { index } = this.quill.getSelection(true);
      this.quill.insertEmbed(index, 'image', photo, 'user');
      this.quill.setSelection(index + 1, 'silent');
    }
  }

  render() {
    return (
      <Host>
        <div ref={(area) => (this.area = area as HTMLElement)} />
      </Host>
    );
  }
}
