import { goToPage } from '../routing/go-to';

/** The page after a lesson's video. */
export const showEndLearningLibrary = (collectionSlug: string, contentSlug: string, contentTitle?: string) =>
  goToPage('kv-end-learning-library-page', { collectionSlug, contentSlug, contentTitle });
