import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { categoryLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';
import { contentImageUrl } from '../../../../global/workouts/images';
import { LocalPicture } from '../../../../global/workouts/local-picture';
import { findWorkoutBySlug } from '../../../../global/workouts/lookups';
import { ContentRow } from '../content-row/content-row';

/** What a row reads of a workout, a class or a member's own workout. */
export interface ListedWorkout {
  slug?: string;
  name?: string | null;
  category?: unknown;
  difficulty?: unknown;
  /** The recommender's points, for the staff who try it out. */
  recommendationTotal?: number;
  recommendationSources?: object;
}

/** A workout in a list. */
@Component({ tag: 'kv-workout-item', styleUrl: '../content-row/content-row.css' })
export class KvWorkoutItem {
  /** The workout to show. */
  @Prop({ mutable: true }) workout?: ListedWorkout;

  /** The workout to look up, where the page has only its slug or id. */
  @Prop() workoutSlug?: string;

  /** Shows the picture. */
  @Prop() showAvatar = true;

  /** Where a tap leads. */
  @Prop() href?: string;

  /** Draws the line under the row across the whole list. */
  @Prop() lastItem?: boolean;

  /** Ends the row with a circle to tick. */
  @Prop() selectable?: boolean;

  /** The circle is ticked. */
  @Prop() selected?: boolean;

  /** Name of an icon that ends the row. */
  @Prop() icon?: string;

  @State() image?: string;

  /** It was looked up, and isn't there. */
  @State() isMissing = false;

  private picture = new LocalPicture((address) => (this.image = address));

  componentWillLoad() {
    this.resolveImage();
    void this.lookUp();
  }

  /** The workout may arrive after its row, or in another language. */
  @Watch('workoutSlug')
  @Listen('kvApiDataRefresh', { target: 'window' })
  async lookUp() {
    const slug = this.workoutSlug;
    if (!slug) return;
    const found = await findWorkoutBySlug(slug).catch((error) => void console.warn('workout not found', slug, error));
    if (slug !== this.workoutSlug) return;
    this.workout = found ?? undefined;
    this.isMissing = found === null;
  }

  @Watch('workout')
  resolveImage() {
    void this.picture.resolve(this.workout?.slug && contentImageUrl(this.workout.slug));
  }

  render() {
    const { name, category, difficulty, recommendationTotal, recommendationSources = {} } = this.workout ?? {};
    return (
      <ContentRow
        look={this}
        name={name ?? (this.isMissing ? translate('WORKOUT_NOT_AVAILABLE') : undefined)}
        image={this.image}
        category={category ? categoryLabel(String(category)) : undefined}
        difficulty={Number(difficulty)}
      >
        {recommendationTotal !== undefined && (
          <div slot="end" class="points">
            <strong>total: {recommendationTotal.toFixed(2)}</strong>
            {Object.entries(recommendationSources).map(
              ([source, points]) => !!points && <div>{`${source} = ${points.toFixed(2)}`}</div>,
            )}
          </div>
        )}
      </ContentRow>
    );
  }
}
