/*
 * Puts a staff header above a content list, so that list pages differ just in their arguments.
 */
import { h } from '@stencil/core';
import { renderStaffHeader } from '../kit/staff-header';
import type { ListKind } from './kv-content-list/list-kind';

export const renderListPage = (title: string, backTo: string, kind: ListKind, buttons?: unknown) => [
  renderStaffHeader(title, backTo, buttons),
  <kv-content-list kind={kind} />,
];
