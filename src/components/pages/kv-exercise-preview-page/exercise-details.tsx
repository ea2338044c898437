import { type FunctionalComponent, h } from '@stencil/core';
import { categoryLabel, equipmentLabel, impactLabel, positionLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import type { ContentExercise } from '../../../packages/kv-api';
import {
  DetailCard,
  DifficultyCard,
  renderEquipmentIcons,
  toFetch,
} from '../../shared/catalogue/kv-detail-cards/detail-card';

/** What an exercise asks of whoever does it. */
export const ExerciseDetails: FunctionalComponent<{ exercise: ContentExercise }> = ({ exercise }) => (
  <kv-detail-cards>
    <DifficultyCard difficulty={exercise.difficulty} lightTooltip />
    <DetailCard heading={translate('EQUIPMENT')} tooltip={equipmentLabel(exercise.equipmentType)} lightTooltip>
      {renderEquipmentIcons(toFetch([exercise.equipmentType]))}
    </DetailCard>
    <DetailCard heading={translate('IMPACT_LEVEL')}>{impactLabel(exercise)}</DetailCard>
    <DetailCard heading={translate('QUIET')}>{translate(exercise.isQuiet ? 'YES' : 'NO')}</DetailCard>
    <DetailCard heading={translate('CATEGORY')}>{categoryLabel(exercise.category)}</DetailCard>
    <DetailCard heading={translate('STANCE')}>{exercise.stance?.map(positionLabel).join(', ')}</DetailCard>
  </kv-detail-cards>
);
