// biome-ignore lint/style/noRestrictedImports: the one place for this controller
import { type LoadingOptions, loadingController } from '@ionic/core';
import { overlayArrives } from '../routing/component-code';
import { translate } from '../translations/translate';
import { uncoverPage } from './overlays';

// There is one cover, and it belongs to the application: the work under it often leads to another page.
let cover: Promise<HTMLIonLoadingElement | undefined> | undefined;
let unfinishedWorks = 0;

/** Covers the page for the time of some work. Works that overlap share the cover, which goes with the last. */
export async function whileLoading<Result>(work: () => Result, options?: LoadingOptions): Promise<Awaited<Result>> {
  unfinishedWorks += 1;
  try {
    await presentLoading(options);
    return await work();
  } finally {
    unfinishedWorks -= 1;
    await dismissLoading();
  }
}

/** For a question in the middle of covered work: under the cover nobody could answer it. */
export async function whileUncovered<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const covered = unfinishedWorks;
  unfinishedWorks = 0;
  await dismissLoading();
  try {
    return await ask();
  } finally {
    unfinishedWorks += covered;
    if (unfinishedWorks) await presentLoading();
  }
}

/** For a cover that something else takes away, such as the next page or a reload. Resolves when it stands, or can't. */
export async function presentLoading(options: LoadingOptions = {}): Promise<void> {
  cover ??= raiseCover(options);
  const loading = await cover;
  if (loading && options.message) loading.message = options.message;
}

/** Takes the cover away, also one that is still coming up, unless `whileLoading` needs it. */
export async function dismissLoading(): Promise<void> {
  if (!cover || unfinishedWorks) return;
  const leaving = cover;
  cover = undefined;
  await leaving.then((loading) => loading?.dismiss(), console.error);
  uncoverPage();
}

function raiseCover(options: LoadingOptions): Promise<HTMLIonLoadingElement | undefined> {
  const forget = () => {
    if (cover === raised) cover = undefined;
  };
  const htmlAttributes = { 'aria-label': translate('LOADING') };
  const raised = overlayArrives(loadingController.create({ htmlAttributes, ...options })).then(async (loading) => {
    if (!loading) {
      forget();
      return undefined;
    }
    // With a `duration` it leaves by itself.
    void loading.onWillDismiss().then(forget);
    await loading.present();
    return loading;
  });
  raised.catch(forget);
  return raised;
}
