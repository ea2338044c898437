import { h } from '@stencil/core';
import { appStore } from '../../../../../stores/app-store';
import { renderAddFab } from '../../../../shared/lists/add-fab';
import { type ListRows, renderFoundRows } from '../list-parts';
import { renderStaffHeader } from '../staff-header';

interface StaffList<Item> extends ListRows<Item> {
  title: string;
  backTo: string;
  /** At the toolbar's end. */
  buttons?: unknown;
  onAdd: () => unknown;
  /** Above the rows; those in an element with the class "controls" stand side by side. */
  controls: unknown;
}

/** A list page with filters of its own, for content that has no builds. The styles are in staff-list.css. */
export const renderStaffList = <Item,>(list: StaffList<Item>) => [
  renderStaffHeader(list.title, list.backTo, list.buttons),
  <ion-content>
    {appStore.getState()?.auth.kavoraAdmin ? (
      <div class="kv-staff-list">
        {list.controls}
        <div key="rows" class="rows">
          {renderFoundRows(list)}
        </div>
      </div>
    ) : (
      <p class="ion-padding">Must be signed in as a Kavora Admin to access</p>
    )}
    {renderAddFab('Add', list.onAdd)}
  </ion-content>,
];
