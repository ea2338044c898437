import { Component, Host, h, Prop, State } from '@stencil/core';

const FILES_SHOWN = 30;

function renderFiles(files: string[]) {
  const more = files.length - FILES_SHOWN;
  return [
    <p>{`Found in ${files.length} file${files.length === 1 ? '' : 's'}:`}</p>,
    <ul>
      {files.slice(0, FILES_SHOWN).map((file) => (
        <li>{file}</li>
      ))}
      {more > 0 && <li>{`+${more} more…`}</li>}
    </ul>,
  ];
}

/**
 * Says whether the source uses a text key, and under the pointer or the focus, where. The kit's popover would take the
 * pointer away with its backdrop.
 */
@Component({ tag: 'kv-source-mark', styleUrl: 'kv-source-mark.css' })
export class KvSourceMark {
  @Prop() textKey!: string;

  /** Those that use the key; nothing when none was found. */
  @Prop() files?: string[];

  @State() isOpen = false;

  private open = () => (this.isOpen = true);

  private close = () => (this.isOpen = false);

  render() {
    const { files } = this;
    return (
      <Host onMouseEnter={this.open} onMouseLeave={this.close}>
        <button
          type="button"
          aria-label={files ? 'Found in source' : 'Not detected in source'}
          aria-expanded={String(this.isOpen)}
          onFocus={this.open}
          onBlur={this.close}
        >
          <ion-icon
            name={files ? 'checkmark-circle' : 'alert-circle'}
            color={files ? 'success' : 'danger'}
            aria-hidden="true"
          />
        </button>
        {this.isOpen && (
          <div class="uses" role="tooltip">
            <strong>{this.textKey}</strong>
            {files ? (
              renderFiles(files)
            ) : (
              <p>Not detected in source (no usages found). This doesn't mean it isn't used, search code manually</p>
            )}
          </div>
        )}
      </Host>
    );
  }
}
