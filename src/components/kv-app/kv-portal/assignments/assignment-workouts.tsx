import { type FunctionalComponent, h } from '@stencil/core';
import { pushPage } from '../../../../global/routing/go-to';
import { presentPopover } from '../../../../global/ui/popover';
import { FormSection, LinkRow } from '../../../shared/inputs/form/form';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../../shared/lists/reorder-list/reorder-list';
import { renderWithInfo } from '../portal-page/info-heading';

const EXPLANATION = [
  'If you choose no workouts, assignees can chose any workout.',
  'If you choose one workout, assignees must complete that workout.',
  'If you choose more than one workout, assignees can complete any workout or a combination of multiple workouts from the selection that count towards the total minutes.',
];

const SOURCES = [
  { value: 'kavoraWorkout', displayName: 'Choose a Kavora workout' },
  { value: 'customWorkout', displayName: 'Choose a Custom workout' },
];

interface AssignmentWorkoutsProps {
  /** The page over which the pickers open. */
  editor: HTMLElement;
  workouts: string[];
  onChange: (workouts: string[]) => void;
}

async function chooseWorkoutType({ editor, workouts, onChange }: AssignmentWorkoutsProps, event?: Event) {
  const source = await presentPopover<string>('kv-popover', { kvPopoverOptions: SOURCES }, { event });
  if (source === 'kavoraWorkout') {
    await pushPage(editor, 'kv-workout-library-page', {
      assignment: true,
      selectedWorkoutSlugs: workouts,
      selectWorkoutSlugs: (slugs: string[]) => onChange([...slugs]),
    });
  } else if (source === 'customWorkout') {
    await pushPage(editor, 'assignment-custom-workout-list', {
      assignment: { workouts },
      selectWorkoutSlugs: (ids: string[]) => onChange([...new Set([...workouts, ...ids])]),
    });
  }
}

/** The editor's section with the workouts that students may choose from. */
export const AssignmentWorkouts: FunctionalComponent<AssignmentWorkoutsProps> = (props) => {
  const { workouts, onChange } = props;
  return (
    <FormSection title={renderWithInfo('Workout Options', EXPLANATION)}>
      <ReorderList onMove={(from, to) => onChange(withItemMoved(workouts, from, to))}>
        {workouts.map((slug, index) => (
          <ion-item key={slug} class="workout">
            {renderRemoveButton(`workout ${index + 1}`, () => onChange(workouts.filter((other) => other !== slug)))}
            <kv-workout-item workoutSlug={slug} />
            {renderReorderHandle(`workout ${index + 1}`)}
          </ion-item>
        ))}
      </ReorderList>
      <LinkRow
        icon="add-circle-outline"
        label={workouts.length ? 'Select Additional Workouts' : 'Select Workout(s) (optional)'}
        onClick={(tap?: Event) => chooseWorkoutType(props, tap)}
      />
      {!workouts.length && <p class="kv-quiet note">Note: By selecting no workouts, students can choose any workout</p>}
    </FormSection>
  );
};
