import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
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

  /** The item that was found, or one to show without a picture. */
  @Prop({ mutable: true }) collectionItem?: ListedWorkout;

  @Prop() showAvatar = true;
  @Prop() href?: string;
  @Prop() lastItem?: boolean;
  @Prop() selectable?: boolean;
  @Prop() selected?: boolean;
  @Prop() icon?: string;

  @State() image?: string;

  private picture = new LocalPicture((address) => (this.image = address));

  componentWillLoad() {
    this.lookUp();
  }

  @Watch('collectionItemSlug')
  @Listen('kvApiDataRefresh', { target: 'window' })
  lookUp() {
    if (!this.collectionItemSlug) return;
    const item = searchContent(this.collectionItemSlug);
    this.collectionItem = item;
    void this.picture.resolve(item && contentImageUrl(item.slug, item.dataType));
  }

  render() {
    const { name, category, difficulty } = this.collectionItem ?? {};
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
