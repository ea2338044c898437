import { h } from '@stencil/core';
import { renderBackToolbar } from '../../../shared/page-frames/back-header/back-header';
import type { ListKind } from './kv-content-list/list-kind';

export const renderListPage = (title: string, backTo: string, kind: ListKind, buttons?: unknown) => [
  <ion-header>{renderBackToolbar(title, backTo, buttons)}</ion-header>,
  <kv-content-list kind={kind} />,
];
