import type { ContentDocBase } from '../content-administration/content-doc';
import { DEFAULT_CUSTOMER } from '../content-administration/environments';

/** A document of `learningLibrary`: a video in one language, or an English article with translations beneath it. */
export interface LibraryDoc extends ContentDocBase {
  mediaType?: 'video' | 'article';
  /** Also the first folder of a video's file. */
  category?: string;
  subSection?: string;
  /** Minutes. */
  duration?: string;
  writtenBy?: string;
  presentedBy?: string;
  /** An article's markup. */
  content?: string;
  /** When the article's post was last changed, in the blog's own words. */
  modifiedTimestamp?: string;
  /** Older videos carry a copy of their file's storage record. */
  metadata?: object | false;
}

/** The texts of an article in one language. */
export type ArticleTranslation = Pick<LibraryDoc, 'name' | 'shortDescription' | 'content' | 'language'>;

/** Members get only what names their customer. */
export const forOwnCustomer = () => ({ customKeys: [DEFAULT_CUSTOMER] });
