import { Component, h, Prop } from '@stencil/core';

/** The row of classes that suit the member's answers. */
@Component({ tag: 'kv-recommended-studio' })
export class KvRecommendedStudio {
  /** The heading of the row. */
  @Prop() collectionsTitle?: string;

  /** Slugs to leave out, such as that of the page which holds the row. */
  @Prop() ignoreWorkoutsInRecommendations: string[] = [];

  render() {
    return (
      <kv-recommended-workouts
        classesOnly
        collectionsTitle={this.collectionsTitle}
        ignoreWorkoutsInRecommendations={this.ignoreWorkoutsInRecommendations}
      />
    );
  }
}
