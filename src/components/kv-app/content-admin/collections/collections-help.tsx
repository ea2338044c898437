/*
 * Builds the static help text that tells staff how collections, collection categories and super
 * categories relate. Two small helpers produce the links and the lists. The addresses of the
 * former admin come from the deployment settings, while the examples of super categories link to
 * paths within the app.
 */
import { h } from '@stencil/core';
import { deployment } from '../../../../global/deployment/deployment';

/**
 * Opens a new tab, so the page with the help stays open. noopener denies the opened page a handle
 * on this window, and noreferrer keeps this page's address from being sent along.
 */
const link = (text: string, href: string) => (
  <a href={href} target="_blank" rel="noopener noreferrer">
    {text}
  </a>
);

/**
 * Each argument becomes one bullet, and an array counts as a single argument. The two texts and
 * two links about the former admin come in one array and so read as one line, while the links to
 * Challenges and Trending are passed separately and give two bullets.
 */
const bullets = (...lines: unknown[]) => (
  <ul>
    {lines.map((line) => (
      <li>
        <i>{line}</i>
      </li>
    ))}
  </ul>
);

/** How collections, categories and super categories hang together. */
export const renderCollectionsHelp = () => (
  <ion-grid class="ion-padding">
    <section>
      <h3>What are Collection Categories?</h3>
      <p>Broad overarching sections in the new collection reorganization.</p>
      <p>Allows groupings of "Collections" to have names and descriptions and order.</p>
    </section>
    <section>
      <h3>What are Collections?</h3>
      <p>
        Groupings of classic Kavora Workouts, Studio Workouts, or Meditation Sessions that can be displayed within
        multiple Collection Categories.
      </p>
      {bullets([
        'FKA (formerly known as) Series on ',
        link('Kavora Admin', deployment.formerAdminSeriesUrls.main),
        ' and ',
        link('Kavora Admin Heroku', deployment.formerAdminSeriesUrls.mirror),
      ])}
      <p>Examples:</p>
      {bullets(
        'Tai Chi is in 2 Collection Categories - Healthy Aging and Mind-Body Wellness',
        'Fall Prevention is in 2 Collection Categories - Healthy Aging and Recovery and Prevention',
      )}
      <p>
        Currently, Nutrition Learning Library items and Assessments are in their own groupings and can not be added to
        new Collections.
      </p>
    </section>
    <section>
      <h3>What are Super Categories?</h3>
      <p>Combined "Collections" and "Collection Categories"</p>
      <p>Examples:</p>
      {bullets(link('Challenges', '/discover/challenges'), link('Trending', '/discover/trending'))}
      <p>
        Challenges is composed of a list of collection categories which are grouped collections of challenges, for
        instance, all the Build Muscle Challenge collections over the year are one collection category, another is all
        the Lose Weight Challenge collections.
      </p>
      <p>Trending is a combination of categories and collections.</p>
      <p>
        You can display a collection category with a "kv-display-collection-combined" that accepts slugs from both
        categories and collections at the same time.
      </p>
    </section>
  </ion-grid>
);
