import type { Failed } from '../../../../../global/cloud/listen-to';
import type { ContentDocBase } from '../../../../../global/content-administration/content-doc';
import type { ContentRow } from '../../../../../global/content-administration/content-docs';
import type { CustomerFilter, EnvironmentFilter } from '../../../../../global/content-administration/environments';
import type { ContentDataType } from '../../../../../packages/kv-api';

export interface RowButton {
  icon: string;
  /** What it does, such as "Play"; a screen reader adds the row's name. */
  label: string;
  run: (row: ContentRow) => unknown;
}

interface SortOption {
  value: string;
  label: string;
  compare: (a: ContentDocBase, b: ContentDocBase) => number;
}

/** All that tells the list of one data type from the others. */
export interface ListKind {
  dataType: ContentDataType;
  listen: (answered: (rows: ContentRow[]) => void, failed?: Failed) => (() => void) | undefined;
  /** Opens the editor: for a new document of the customer where there is no row. */
  edit: (row: ContentRow | undefined, customer: CustomerFilter) => unknown;
  /** Before and after the button that edits. */
  leadingButtons?: RowButton[];
  trailingButtons?: RowButton[];
  editsOnRowClick?: boolean;
  /** Name, slug and both descriptions unless given. */
  searchKeys?: string[];
  /** "alpha" unless given, like the deploy bar. */
  firstEnvironment?: EnvironmentFilter;
  /** Whenever the documents change all are shown, until a filter is used again: a draft stays in sight. */
  showsAllAfterChange?: boolean;
  /** The first is chosen at the start. */
  sortOptions?: SortOption[];
  /** For types with thousands of documents; the rows must all be as high as a plain one. */
  isWindowed?: boolean;
  /** Before the name, after it, and between the text and the buttons. */
  renderPictures?: (row: ContentRow) => unknown;
  renderNote?: (row: ContentRow) => unknown;
  renderExtra?: (row: ContentRow) => unknown;
}

export const translationsButton = (run: RowButton['run']): RowButton => ({ icon: 'language', label: 'Translate', run });
