/** The lists of collections and of the two kinds of category that group them. */
import {
  listenCollectionCategoryDocs,
  listenCollectionDocs,
  listenSuperCategoryDocs,
} from '../../../../global/content-administration/docs-by-type';
import { presentPopover } from '../../../../global/ui/popover';
import { renderIconButton } from '../../../shared/page-frames/back-header/back-header';
import {
  openCollectionCategoryEditor,
  openCollectionEditor,
  openSuperCategoryEditor,
} from '../collections/open-collection-editors';
import {
  openCollectionCategoryTranslations,
  openCollectionTranslations,
  openSuperCategoryTranslations,
} from '../translations/open-translation-editor';
import { type ListKind, translationsButton } from './kv-content-list/list-kind';

/**
 * The data type, the listener, the editor and the translations must all belong to the same kind of
 * document; nothing but this object ties them together.
 */
export const COLLECTION_LIST: ListKind = {
  dataType: 'collections',
  listen: listenCollectionDocs,
  edit: openCollectionEditor,
  leadingButtons: [translationsButton(openCollectionTranslations)],
};

/**
 * No search keys are given, so the content list's default ones apply.
 */
export const COLLECTION_CATEGORY_LIST: ListKind = {
  dataType: 'collectionCategories',
  listen: listenCollectionCategoryDocs,
  edit: openCollectionCategoryEditor,
  leadingButtons: [translationsButton(openCollectionCategoryTranslations)],
};

/**
 * Without sort options the list shows no sort field and keeps the rows in the order the listener
 * gives them.
 */
export const SUPER_CATEGORY_LIST: ListKind = {
  dataType: 'superCategories',
  listen: listenSuperCategoryDocs,
  edit: openSuperCategoryEditor,
  leadingButtons: [translationsButton(openSuperCategoryTranslations)],
};

/**
 * A function rather than a constant, so that each render gets its own element. The click event is
 * handed on with the popover's options.
 */
export const renderCollectionsHelpButton = () =>
  renderIconButton('help-circle-outline', 'Help', (event) =>
    presentPopover('kv-collections-help', undefined, { event, cssClass: 'kv-collections-help' }),
  );
