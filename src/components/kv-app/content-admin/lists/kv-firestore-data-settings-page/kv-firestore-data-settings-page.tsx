/*
 * Shows a card for each kind of content, with a picture and two links: one to the page members
 * see, one to the page where staff manage the data. The cards come from a fixed table, so a new
 * kind of content needs only a new entry there. Opening the page also starts loading the deployed
 * content, ahead of the lists that use it.
 */
import { Component, h } from '@stencil/core';
import { adminListPath } from '../../../../../global/content-administration/admin-data-types';
import { loadDeployedContentSets } from '../../../../../global/content-administration/deployed-content';
import { assetsBaseUrl } from '../../../../../global/deployment/deployment';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';

/**
 * Cards appear in this order. The image is a file name without folder or ending: "studio" becomes
 * "/images/series/studio.jpg" under the assets address. Management paths are mostly derived from
 * the data type; assessments have a page of their own, so theirs is written out.
 */
const contentOverview = [
  {
    title: 'Learning Library',
    description: 'Nutrition articles',
    manage: adminListPath('learningLibrary'),
    view: '/collections/nutrition-and-wellness',
    image: 'nutrition-and-wellness',
  },
  {
    title: 'Meditations',
    description: 'Mindfulness and meditations collection',
    manage: adminListPath('meditations'),
    view: '/collections/mindfulness-and-meditations',
    image: 'mindfulness-and-meditations',
  },
  {
    title: 'Assessments',
    description: 'Assessment and exercise editor',
    manage: '/assessment-admin',
    view: '/assessments',
    image: 'assessments',
  },
  {
    title: 'Studio Workouts',
    description: 'Studio video metadata management',
    manage: adminListPath('studioWorkouts'),
    view: '/studio-workouts',
    image: 'studio',
  },
  {
    title: 'Kvworkout Workouts',
    description: 'Classic Kavora workouts',
    manage: adminListPath('workouts'),
    view: '/workout-library',
    image: 'cardio',
  },
  {
    title: 'Kvworkout Exercises',
    description: 'Classic Kavora exercises',
    manage: adminListPath('exercises'),
    view: '/exercise-library',
    image: 'stretching',
  },
];

/** Leads staff to each kind of content, as members see it and to edit it. */
@Component({ tag: 'kv-firestore-data-settings-page', styleUrl: 'kv-firestore-data-settings-page.css' })
export class KvFirestoreDataSettingsPage {
  /**
   * The promise is deliberately not returned: Stencil would wait for it before the first render,
   * and the cards don't need its result.
   */
  componentWillLoad() {
    // The lists' chips have their colours by the time one is opened.
    void loadDeployedContentSets();
  }

  /**
   * The description serves twice, as the subtitle and within the picture's alternative text, so it
   * should read well after "Photo of".
   */
  render() {
    return [
      <ion-header>{renderBackToolbar('Data Admin', '/settings')}</ion-header>,
      <ion-content>
        <div class="cards">
          {contentOverview.map(({ title, description, manage, view, image }) => (
            <article>
              {/* biome-ignore lint/a11y/noRedundantAlt: it tells the picture from the subtitle, which has the same words */}
              <img src={`${assetsBaseUrl}/images/series/${image}.jpg`} alt={`Photo of ${description}`} />
              <h2>{title}</h2>
              <p class="kv-quiet">{description}</p>
              <div class="ways">
                <ion-button fill="outline" href={view}>
                  View
                </ion-button>
                <ion-button href={manage}>Manage Data</ion-button>
              </div>
            </article>
          ))}
        </div>
      </ion-content>,
    ];
  }
}
