import { Component, Event, type EventEmitter, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** A plus that turns into a check mark when it is tapped. */
@Component({ tag: 'check-plus-icon', styleUrl: 'check-plus-icon.css' })
export class CheckPlusIcon {
  /** Width and height. */
  @Prop() size = '100px';

  /** Shows the check mark. A tap changes it. */
  @Prop({ mutable: true }) isChecked = false;

  /** It was tapped, and is `checked` now or no longer. */
  @Event() iconClick!: EventEmitter<{ checked: boolean }>;

  private toggle = () => {
    this.isChecked = !this.isChecked;
    this.iconClick.emit({ checked: this.isChecked });
  };

  render() {
    return (
      <button
        type="button"
        class={{ check: this.isChecked }}
        style={{ width: this.size, height: this.size }}
        aria-label={translate('ADD')}
        aria-pressed={String(this.isChecked)}
        onClick={this.toggle}
      />
    );
  }
}
