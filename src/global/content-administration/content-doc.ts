/** What the content documents of all types share. Staff fill them in bit by bit, so any field may be missing. */
export interface ContentDocBase {
  id?: string;
  /** The name of the document's collection. */
  dataType?: string;
  name?: string;
  /** Unique across all data types of a build. */
  slug?: string;
  description?: string;
  shortDescription?: string;
  /** Milliseconds. */
  releaseTimestamp?: number;
  isAlpha?: boolean;
  isBeta?: boolean;
  isProd?: boolean;
  isDev?: boolean;
  isKids?: boolean;
  /** The customers whose builds hold the item. */
  customKeys?: string[];
  /** Where a type keeps a document for each language; "en" for the originals. */
  language?: string;
}

/** A flag for "dev" alone reaches no member. */
export const isPublished = ({ isAlpha, isBeta, isProd, isKids }: ContentDocBase): boolean =>
  Boolean(isAlpha || isBeta || isProd || isKids);

/** What a build knows a document by. */
export const buildKeyOf = (item: Pick<ContentDocBase, 'id' | 'slug'>, dataType?: string): string | undefined =>
  dataType === 'uiTranslations' ? item.id : item.slug;
