import { Component, Element, h, Prop } from '@stencil/core';
import { closePopover } from '../../../../global/ui/popover';

export type PopoverOption = { message: string } | { value: string; displayName: string };

/** The body of a popover: lines to read, or choices; the chosen value is what the popover closes with. */
@Component({ tag: 'kv-popover', styleUrl: 'kv-popover.css' })
export class KvPopover {
  @Element() el!: HTMLElement;

  /** All of one kind, which the first one decides. */
  @Prop() kvPopoverOptions: PopoverOption[] = [];

  render() {
    const [first] = this.kvPopoverOptions;
    if (!first) return;
    if ('message' in first) {
      return (
        <ion-grid>
          {this.kvPopoverOptions.map((option) => (
            <ion-row>
              <ion-text color="dark">{'message' in option && option.message}</ion-text>
            </ion-row>
          ))}
        </ion-grid>
      );
    }
    return (
      <ion-list class="ion-no-padding">
        {this.kvPopoverOptions.map(
          (option) =>
            'value' in option && (
              <ion-item button detail onClick={() => closePopover(this.el, option.value)}>
                <ion-label>{option.displayName}</ion-label>
              </ion-item>
            ),
        )}
      </ion-list>
    );
  }
}
