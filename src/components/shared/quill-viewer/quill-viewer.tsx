import { Component, Element, h, Prop, Watch } from '@stencil/core';
import { sanitizeHtml } from '../../../global/html/sanitize';

/** Rich text as its editor shows it, to read. */
@Component({ tag: 'quill-viewer', styleUrl: 'quill-viewer.css' })
export class QuillViewer {
  @Element() el!: HTMLQuillViewerElement;

  @Prop() quillHtml?: string;

  /** Shown in place of an empty text. */
  @Prop() quillNullHtml?: string;

  /** Style of the block. */
  @Prop() quillViewerStyle?: Record<string, string>;

  private root?: HTMLElement;

  async componentDidLoad() {
    const { default: Quill } = await import('quill');
    const block = this.el.querySelector('.quill-viewer') as HTMLElement;
    this.root = new Quill(block, { theme: 'snow', readOnly: true, modules: { toolbar: false } }).root;
    this.showText();
  }

  @Watch('quillHtml')
  showText() {
    if (this.root) this.root.innerHTML = sanitizeHtml(this.quillHtml || this.quillNullHtml);
  }

  render() {
    return <div id="viewer" class="quill-viewer" style={this.quillViewerStyle} />;
  }
}
