import { h } from '@stencil/core';
import { sortedAssessments } from '../../../../global/assessments/assessment-content';
import type { ReleaseData } from '../../../../global/user-doc/user-doc';
import { CollectionCorner } from '../../catalogue/collection-corner/collection-corner';
import { renderCollectionItemCard } from '../../catalogue/render-collection-item-card/render-collection-item-card';

/** A card for every assessment, by name. */
export const renderAssessmentCards = (releaseData?: Partial<ReleaseData>) =>
  sortedAssessments().map((assessment) =>
    renderCollectionItemCard({
      workout: { ...assessment, dataType: 'assessments' },
      collectionSlug: 'assessments',
      releaseData,
    }),
  );

/** Marks a page's picture as that of an assessment. */
export const renderAssessmentCorner = () => (
  <CollectionCorner slot="bottom" icon="/assets/icons/doc-magic.svg" color="assessment" />
);
