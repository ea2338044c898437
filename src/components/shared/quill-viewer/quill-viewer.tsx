import { Component, h, Prop } from '@stencil/core';
import { sanitizeHtml } from '../../../global/html/sanitize';

/** Rich text as its editor shows it, to read. That takes only the editor's style sheet, and none of its code. */
@Component({ tag: 'quill-viewer', styleUrl: 'quill-viewer.css' })
export class QuillViewer {
  /** What the editor stored. */
  @Prop() quillHtml?: string;

  /** Shown in place of an empty text. */
  @Prop() quillNullHtml?: string;

  /** Style of the block. */
  @Prop() quillViewerStyle?: Record<string, string>;

  render() {
    return (
      <div id="viewer" class="quill-viewer ql-container ql-snow ql-disabled" style={this.quillViewerStyle}>
        <div class="ql-editor" innerHTML={sanitizeHtml(this.quillHtml || this.quillNullHtml)} />
      </div>
    );
  }
}
