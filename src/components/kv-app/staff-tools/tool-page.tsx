import { h } from '@stencil/core';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

/** A tool that the settings lead to: its header, and a form's column. `toolbar` stands under the title. */
export const renderToolPage = (title: string, content: unknown, toolbar?: unknown) => [
  <ion-header>
    {renderBackToolbar(title, '/settings')}
    {toolbar}
  </ion-header>,
  <ion-content>
    <div class="kv-form">{content}</div>
  </ion-content>,
];
