import { Component, Event, type EventEmitter, h, Prop } from '@stencil/core';

/** A plus that turns into a check mark when it is tapped. */
@Component({ tag: 'check-plus-icon', styleUrl: 'check-plus-icon.css' })
export class CheckPlusIcon {
  /** Width and height. */
  @Prop() size = '100px';

  @Prop({ mutable: true }) isChecked = false;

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
        aria-pressed={String(this.isChecked)}
        onClick={this.toggle}
      />
    );
  }
}
