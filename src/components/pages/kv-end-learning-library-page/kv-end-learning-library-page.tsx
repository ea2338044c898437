/*
 * Shows the end of a lesson with ways to share it, invite somebody, mark it as a favourite or go
 * on. The two slugs identify everything: the picture is fetched once before the first render,
 * while the name and the following lesson are looked up in the content when needed. One share
 * handler serves both the top button and the footer, whereas the invitation sends a link to the
 * lesson.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { findCollectionContaining } from '../../../global/catalogue/selectors';
import { isInIframe } from '../../../global/cloud/is-in-iframe';
import { findContent } from '../../../global/content/content';
import { deployment } from '../../../global/deployment/deployment';
import { shareCompleted } from '../../../global/media/share-completed';
import { shareLink } from '../../../global/share/share-link';
import { translate } from '../../../global/translations/translate';
import { learningLibraryImageUrl } from '../../../global/workouts/images';
import { workoutRoute } from '../../../global/workouts/slugs';
import {
  EndPage,
  renderEndHeadline,
  renderMyKavoraButton,
  renderShareWorkoutButton,
} from '../../shared/media/end-page/end-page';
import { renderBackButton, renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { NUTRITION_ROUTE, upNext } from './up-next';

/** Where a lesson's video ends. */
@Component({
  tag: 'kv-end-learning-library-page',
  styleUrls: ['../../shared/media/end-page/end-page.css', 'kv-end-learning-library-page.css'],
})
export class KvEndLearningLibraryPage {
  /** Where the lesson was opened from. */
  @Prop() collectionSlug!: string;

  /** The lesson's slug. */
  @Prop() contentSlug!: string;

  /** The lesson's name. */
  @Prop() contentTitle?: string;

  @State() backgroundImage?: string;

  async componentWillLoad() {
    // Stencil waits for this promise before the first render. The picture is therefore there from
    // the start, at the price that a slow lookup holds up the page.
    this.backgroundImage = await learningLibraryImageUrl(this.contentSlug);
  }

  /** A page that was reloaded has only its address. */
  private get lessonName() {
    // Only a null or undefined title leads to the lookup; an empty one is kept. The result is
    // undefined when the content lacks the lesson.
    return this.contentTitle ?? findContent('learningLibrary', this.contentSlug)?.name;
  }

  /** Nobody can claim another's viewing, as they can a workout: a friend is invited to watch the lesson. */
  private invite = () =>
    shareLink({
      shareTitle: translate('CHECK_OUT_KAVORA'),
      shareText: translate('CHECK_OUT_FROM_KAVORA', { name: this.lessonName }),
      url: deployment.productionAppUrl + workoutRoute(this.collectionSlug, this.contentSlug),
    });

  /**
   * The picture and name are read when the button is pressed. As an arrow function it keeps its
   * component when it is handed to the buttons as a callback.
   */
  private share = () =>
    shareCompleted(
      { justCompleted: translate('JUST_WATCHED'), workoutName: this.lessonName, endWorkoutPhoto: this.backgroundImage },
      this.collectionSlug,
      this.contentSlug,
    );

  private renderUpNext() {
    // When the collection slug finds nothing, a collection containing the lesson takes its place.
    // If that fails too, upNext accepts undefined and leads to the nutrition collection.
    const lessons = findContent('collections', this.collectionSlug) ?? findCollectionContaining(this.contentSlug);
    const { name, href } = upNext(lessons, this.contentSlug);
    // The same text is shown and given to the button as its label, because the icon is hidden from
    // screen readers and would leave the button nameless.
    const text = `${translate('UP_NEXT')}: ${name}`;
    return (
      <div class="up-next">
        <p>{text}</p>
        <ion-button href={href} fill="clear" aria-label={text}>
          <ion-icon slot="icon-only" name="play-forward-sharp" aria-hidden="true" />
        </ion-button>
      </div>
    );
  }

  render() {
    return (
      <EndPage
        image={this.backgroundImage}
        altText={this.lessonName}
        showLogo={false}
        startButtons={[
          renderBackButton(NUTRITION_ROUTE),
          renderIconButton('person-add', translate('INVITE_TO_LESSON'), this.invite),
        ]}
        endButtons={[
          !isInIframe() && <kv-favorite-button slug={this.contentSlug} location="nutrition-page" />,
          renderIconButton('share', translate('SHARE'), this.share),
        ]}
        bottom={this.renderUpNext()}
        footer={[renderMyKavoraButton(), renderShareWorkoutButton(this.share)]}
      >
        <kv-logo color="var(--color-kv-white)" />
        {renderEndHeadline('🥕', translate('JUST_WATCHED'), this.lessonName)}
      </EndPage>
    );
  }
}
