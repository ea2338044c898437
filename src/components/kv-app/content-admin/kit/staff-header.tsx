import { h } from '@stencil/core';
import { renderBackToolbar } from '../../../shared/page-frames/back-header/back-header';

/** The header of a list or an editor, whose long title stays whole on a phone. The styles are in staff-header.css. */
export const renderStaffHeader = (title: string, backTo: string, buttons?: unknown) => (
  <ion-header class="kv-staff-header">{renderBackToolbar(<div>{title}</div>, backTo, buttons)}</ion-header>
);
