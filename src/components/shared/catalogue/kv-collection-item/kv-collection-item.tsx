/*
 * Looks up content by its slug, or takes an item handed in, and draws it as a `ContentRow`. The
 * picture's address is asked for before each render and put into state by a callback, which draws
 * the row again.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { categoryLabel } from '../../../../global/translations/labels';
import { contentImageUrl } from '../../../../global/workouts/images';
import { LocalPicture } from '../../../../global/workouts/local-picture';
import { searchContent } from '../../../../global/workouts/lookups';
import { ContentRow } from '../content-row/content-row';
import type { ListedWorkout } from '../kv-workout-item/kv-workout-item';

/** Content of any type in a list. The properties of its look mean what they mean on `kv-workout-item`. */
@Component({ tag: 'kv-collection-item', styleUrl: '../content-row/content-row.css' })
export class KvCollectionItem {
  /** The item to look up. */
  @Prop() collectionItemSlug?: string;

  /** An item to show without a picture. */
  @Prop() collectionItem?: ListedWorkout;

  @Prop() showAvatar = true;
  @Prop() href?: string;
  @Prop() lastItem?: boolean;
  @Prop() selectable?: boolean;
  @Prop() selected?: boolean;
  @Prop() icon?: string;

  @State() image?: string;

  private picture = new LocalPicture((address) => (this.image = address));

  /**
   * Looked up anew at each read, so a render sees what the content holds by then.
   */
  private get found() {
    return this.collectionItemSlug ? searchContent(this.collectionItemSlug) : undefined;
  }

  componentWillRender() {
    const { found } = this;
    void this.picture.resolve(found ? contentImageUrl(found.slug, found.dataType) : undefined);
  }

  render() {
    // A slug that finds nothing falls back to the given item; with neither, the row is drawn
    // without a name.
    const { name, category, difficulty }: ListedWorkout = this.found ?? this.collectionItem ?? {};
    // The component itself serves as `look`, so its property names must match those `ContentRow`
    // reads.
    return (
      <ContentRow
        look={this}
        name={name ?? undefined}
        image={this.image}
        category={categoryLabel(String(category ?? ''))}
        difficulty={Number(difficulty)}
      />
    );
  }
}
