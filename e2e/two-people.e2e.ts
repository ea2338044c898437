/**
 * Two people in one record. Somebody opens it, a colleague changes another field, another key of the same map and another
 * entry of the same list, and the first saves a change of their own: both are stored. A new editor of a shared record is
 * a row here.
 */
import { randomUUID } from 'node:crypto';
import type { DocumentReference } from 'firebase-admin/firestore';
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import type { CustomWorkoutDoc } from '../src/global/custom-workouts/custom-workout';
import { openPage } from './support/browser';
import { createChallenge } from './support/challenges';
import { enter, press } from './support/content-editing';
import { fillIn } from './support/fill-in';
import { createMember, services } from './support/members';
import { createOrganization } from './support/organizations';
import { openAsStaff, storeContent } from './support/staff';

/**
 * A row of the table below. The test at the end uses the members in a fixed order: `open`, then
 * `theirs` written straight to the store, then `seen` if the row has it, then `change`, and at
 * last `both` compared with the stored record.
 */
interface SharedRecord {
  /** Stores the record and opens its editor. */
  open: () => Promise<{ editor: Locator; document: DocumentReference }>;
  /** What the colleague writes, as `update` takes it. */
  theirs: Record<string, unknown>;
  /** Whoever changes an entry of an ordered list sees it as the colleague has left it. */
  seen?: (editor: Locator) => Locator;
  /** The own change, with whatever saves it. */
  change: (editor: Locator, page: Page, document: DocumentReference) => Promise<unknown>;
  /** Of the stored record: both changes. */
  both: Record<string, unknown>;
}

/**
 * Looks for "Save" inside the header of the given page, so a row with two pages open says which of
 * them it saves by passing that page.
 */
const save = (place: Locator) => press(place.locator('ion-header'), 'Save');
/**
 * A click toggles the box, so the row has to begin with this key unticked. The exact name keeps a
 * longer label that contains it from matching.
 */
const tick = (editor: Locator, label: string) => editor.getByRole('checkbox', { name: label, exact: true }).click();
/**
 * Takes the button that comes first in the list, so the order in which a row stores its entries
 * decides which one goes: in these rows it is the entry named "first", or the favourite listed
 * first.
 */
const removeFirst = (list: Locator) =>
  list
    .getByRole('button', { name: /^Remove / })
    .first()
    .click();
/**
 * An alert is looked for on the whole page and not inside the editor, which is why `change` is
 * handed the page as well.
 */
const answer = (page: Page, button: string) => press(page.locator('ion-alert'), button);

/** At its own address. A name that no content has stands for an exercise or an item in a list. */
const at = (address: string, tag: string, dataType: string, fields: object) => async () => {
  // A new slug for each run keeps a record from an earlier run, or from another row, out of the
  // way. The fields of the row are spread last below and could replace the name or the
  // description.
  const slug = `shared-${randomUUID()}`;
  const document = await storeContent(dataType, { slug, name: slug, description: '', ...fields });
  // A UI text is addressed by the id of its document, the other kinds of content by their slug.
  const page = await openAsStaff(`/${address}/${dataType === 'uiTranslations' ? document.id : slug}`);
  const editor = page.locator(tag);
  // Returns once the form is there. The colleague writes after that, so the editor has begun with
  // the older record.
  await editor.locator('.kv-editor').waitFor();
  return { editor, document };
};

/** From the row of a list, which is found by a text of its own. */
const from =
  (
    address: string,
    dataType: string,
    fieldsOf: (text: string) => object,
    edit: (page: Page, text: string) => unknown,
  ) =>
  async () => {
    // The same text goes into the stored fields and into the search for the row, so `fieldsOf` has
    // to put it where `edit` can find the record by it.
    const text = `shared-${randomUUID()}`;
    const document = await storeContent(dataType, fieldsOf(text));
    const page = await openAsStaff(`/${address}`);
    await edit(page, text);
    // Climbs from the form to the nearest enclosing page, since "Save" and the back button lie
    // outside the form. The locator is resolved anew at each use: when a further step with a form
    // opens on top, `last()` means that one.
    const editor = page.locator('.kv-editor').last().locator('xpath=ancestor::*[contains(@class, "ion-page")][1]');
    await editor.waitFor();
    return { editor, document };
  };

/**
 * Gives back a function that fits the `edit` of `from`. The text is whatever the list shows for
 * the record, which for a promo is not the text it was stored with.
 */
const chooseEdit = (entry: string) => async (page: Page, text: string) => {
  await page.locator('.kv-plain-list ion-item', { hasText: text }).click();
  await press(page.locator('ion-action-sheet'), entry);
};

/**
 * Stored as the collection's items, and used again in what is expected of it: `ITEMS[1]` is the
 * entry that is left after the first has been removed.
 */
const ITEMS = ['first', 'second'].map((slug) => ({ slug, dataType: 'workouts' }));
const THEIR_ITEM = { slug: 'theirs', dataType: 'workouts' };
/**
 * This button can be there only after the open editor has taken in the colleague's entry. Removing
 * an entry earlier would test a list that the person had not yet seen.
 */
const seesTheirs = (editor: Locator) => editor.getByRole('button', { name: 'Remove theirs' });

/**
 * Shared by the two kinds of category, which differ in address and tag alone. No "Save" is
 * pressed: the removal is stored by itself. From first, second, theirs the first goes, and second,
 * theirs must be left.
 */
const CATEGORY: Omit<SharedRecord, 'open'> = {
  theirs: { description: 'Theirs', collectionSlugs: ['first', 'second', 'theirs'] },
  seen: seesTheirs,
  change: removeFirst,
  both: { description: 'Theirs', collectionSlugs: ['second', 'theirs'] },
};

/**
 * Both criteria of an assessment exercise start out equal, so in the expected record 15 can come
 * only from the own change and 25 only from the colleague's.
 */
const REPS = { bodyPart: 'knee', dataKey: 'angle', thresholdA: 10, thresholdB: 20 };

/**
 * Chosen before the organization exists, because the table is built when the module loads and its
 * `both` already has to name this uid.
 */
const ADMINISTRATOR = randomUUID();

/**
 * Two equal plans are stored. The colleague makes the first one $2 and the own change makes the
 * second $3, so a plan list saved as a whole from either side would lose a price.
 */
const PLAN = { titleKey: null, descriptionKey: null, purchaseID: 'a', period: 1, price: '$1' };

/**
 * Opens the editor the way an admin gets there: active challenges, the row, then the entry of its
 * sheet. The row is found by its title "Before", which `fields` could replace because it is spread
 * last; a row that did so would no longer be found.
 */
async function openChallenge(fields: Parameters<typeof createChallenge>[0]) {
  const { orgId, path, admin } = await createOrganization();
  const { id } = await createChallenge({ orgId, title: { en: 'Before' }, ...fields });
  const page = await openPage({ member: admin, path: `${path}/challenges` });
  await page.locator('ion-segment-button', { hasText: texts.ACTIVE }).click();
  await press(page.locator('kv-view-org-challenges-page'), 'Before');
  await press(page.locator('ion-action-sheet'), texts.EDIT_CHALLENGE);
  return { editor: page.locator('kv-edit-challenge-modal'), document: services.firestore.doc(`challenges/${id}`) };
}

/**
 * Makes a class with one pupil and a draft assignment in it, and opens that draft. Both assignment
 * rows start from it, so a change to these details changes what both of them expect.
 */
async function openAssignment() {
  const { orgId, path, admin, groupIds } = await createOrganization({
    fields: { orgType: 'education' },
    members: [{ firstName: 'Bo', groups: ['7a'] }],
  });
  const groupId = groupIds['7a'];
  // The admin's uid comes back together with the group's id, so the owner is written in a second
  // step.
  await services.firestore.doc(`groups/${groupId}`).update({ ownerUids: [admin.uid] });
  // `doc()` without a path makes up an id locally, before anything is stored. That lets the record
  // carry its own id in `assignmentId` with a single write.
  const document = services.firestore.collection('assignments').doc();
  const details = { title: 'Before', dueDate: '2999-01-10', requiredMinutes: 30, workouts: ['first'] };
  await document.set({ assignmentId: document.id, orgId, groupId, status: 'draft', ...details });
  const page = await openPage({ member: admin, path: `${path}/assignments` });
  await page.locator('kv-assignments-page').getByText('Before').click();
  const editor = page.locator('assignment-modal');
  await editor.getByLabel('Title').waitFor();
  return { editor, document };
}

/**
 * The key is the name of the test. In `theirs` a dotted key replaces one entry of a map and leaves
 * its neighbours, while a list is replaced as a whole. In `both` a list has to match in length and
 * order, and a field that isn't named isn't checked.
 */
const RECORDS: Record<string, SharedRecord> = {
  workout: {
    open: at('workout-admin', 'kv-edit-workout', 'workouts', {
      recommendedWorkoutLengths: { beginner: 5, intermediate: 10, advanced: 15 },
      exercises: ['first', 'second'],
    }),
    theirs: {
      timingStyle: 'circuit',
      'recommendedWorkoutLengths.advanced': 30,
      exercises: ['first', 'second', 'theirs'],
      customKeys: ['kavora', 'theirs'],
    },
    seen: seesTheirs,
    // Touches a map, a set of keys and an ordered list before one "Save". Minutes of 5, 10, 15
    // become 8, 10, 30: 8 is the own value, 30 the colleague's. The ticked key must join the two
    // that the colleague stored, and not replace them.
    change: async (editor) => {
      await enter(editor.getByRole('group', { name: 'Recommended Minutes' }), 'beginner', '8');
      await tick(editor, 'norvale');
      await removeFirst(editor);
      await save(editor);
    },
    both: {
      timingStyle: 'circuit',
      recommendedWorkoutLengths: { beginner: 8, intermediate: 10, advanced: 30 },
      exercises: ['second', 'theirs'],
      customKeys: ['kavora', 'theirs', 'norvale'],
    },
  },
  exercise: {
    open: at('exercise-admin', 'kv-edit-exercise', 'exercises', { aliases: ['first'] }),
    theirs: { description: 'Theirs', aliases: ['first', 'theirs'] },
    // Answering the alert with "Create" is what stores the alias; no "Save" follows. Nor is there
    // a `seen`: the new alias has to be added to the stored list, even if the editor still shows
    // "first" alone.
    change: async (editor, page) => {
      await press(editor, '+ Add Alias');
      await page.locator('ion-alert input').fill('ours');
      await answer(page, 'Create');
    },
    both: { description: 'Theirs', aliases: ['first', 'theirs', 'ours'] },
  },
  'studio workout': {
    open: at('studio-workout-admin', 'kv-edit-studio-workout', 'studioWorkouts', { dataType: 'studioWorkouts' }),
    theirs: { description: 'Theirs', customKeys: ['kavora', 'theirs'] },
    // Nothing is pressed to save here: the entered instructor and the ticked key have to reach the
    // store by themselves.
    change: async (editor) => {
      await enter(editor, 'Instructor', 'Ours');
      await tick(editor, 'norvale');
    },
    both: { description: 'Theirs', instructor: 'Ours', customKeys: ['kavora', 'theirs', 'norvale'] },
  },
  meditation: {
    open: at('meditation-admin', 'kv-edit-meditation', 'meditations', {}),
    theirs: { description: 'Theirs', customKeys: ['kavora', 'theirs'] },
    // Unlike the studio workout, a meditation waits for "Save". The duration is stored as the text
    // "12" and not as a number.
    change: async (editor) => {
      await enter(editor, 'Duration', '12');
      await tick(editor, 'norvale');
      await save(editor);
    },
    both: { description: 'Theirs', duration: '12', customKeys: ['kavora', 'theirs', 'norvale'] },
  },
  collection: {
    open: at('collection-admin', 'kv-edit-collection', 'collections', { collectionItems: ITEMS }),
    theirs: { description: 'Theirs', collectionItems: [...ITEMS, THEIR_ITEM] },
    seen: seesTheirs,
    // Nobody in this row writes `collectionItemSlugs`. Saving derives it from the items, so it has
    // to be made from the merged list: second, theirs, and not second alone.
    change: async (editor) => {
      await removeFirst(editor);
      await save(editor);
    },
    both: { description: 'Theirs', collectionItems: [ITEMS[1], THEIR_ITEM], collectionItemSlugs: ['second', 'theirs'] },
  },
  'collection category': {
    open: at('collection-category-admin', 'kv-edit-collection-category', 'collectionCategories', {
      collectionSlugs: ['first', 'second'],
    }),
    ...CATEGORY,
  },
  'super category': {
    open: at('super-category-admin', 'kv-edit-super-category', 'superCategories', {
      collectionSlugs: ['first', 'second'],
    }),
    ...CATEGORY,
  },
  video: {
    open: at('learning-library-admin', 'kv-edit-learning-library', 'learningLibrary', {
      mediaType: 'video',
      language: 'de',
    }),
    theirs: { description: 'Theirs' },
    // An alert follows "Save" and has to be answered before the result is looked for.
    change: async (editor, page) => {
      await enter(editor, 'Presented By', 'Ours');
      await save(editor);
      await answer(page, 'OK');
    },
    both: { description: 'Theirs', presentedBy: 'Ours' },
  },
  'UI text': {
    open: at('ui-translation-admin', 'kv-edit-ui-translation', 'uiTranslations', { translation: 'Before' }),
    theirs: { isBeta: true, customKeys: ['kavora', 'theirs'] },
    // Both changes are stored without "Save". The tick has to keep the two keys of the colleague,
    // and the new translation must leave `isBeta` as it was set meanwhile.
    change: async (editor) => {
      await tick(editor, 'norvale');
      await enter(editor, 'English Translation', 'Ours');
    },
    both: { isBeta: true, translation: 'Ours', customKeys: ['kavora', 'theirs', 'norvale'] },
  },
  assessment: {
    open: from(
      'assessment-admin',
      'assessments',
      (name) => ({ name, slug: name, exercises: ['first', 'second'] }),
      async (page, text) => {
        // The exercises are in the second step of the editor, so "Next" is pressed before the
        // colleague writes.
        await press(page.locator('.kv-plain-list'), `Edit ${text}`);
        await press(page.locator('kv-edit-assessment-page'), 'Next');
      },
    ),
    theirs: { description: 'Theirs', exercises: ['first', 'second', 'theirs'] },
    seen: seesTheirs,
    // Goes back to the first step and forward again before saving. "Theirs" arrived while the
    // second step was open, "Theirs again" while it was closed. A step that kept its old copy
    // would store the first of them.
    change: async (editor, page, document) => {
      await removeFirst(editor);
      // What was only seen in the second step isn't brought back there.
      await editor.locator('ion-back-button').click();
      // Waits until the second step has left the page, so that the write below comes while it is
      // closed and the next "Next" opens it anew. `editor` then means the new form.
      await page.locator('kv-edit-assessment-details').waitFor({ state: 'detached' });
      await document.update({ description: 'Theirs again' });
      await press(page.locator('kv-edit-assessment-page'), 'Next');
      await save(editor);
    },
    both: { description: 'Theirs again', exercises: ['second', 'theirs'] },
  },
  'assessment exercise': {
    open: at('assessment-admin/exercises', 'kv-edit-assessment-exercise-page', 'assessmentExercises', {
      repCriteria: [REPS, REPS],
    }),
    theirs: { isDev: true, repCriteria: [REPS, { ...REPS, thresholdB: 25 }] },
    // The colleague's fields arrive in one write, so the ticked box shows that the criteria have
    // come as well.
    seen: (editor) => editor.getByRole('checkbox', { name: 'Dev', checked: true }),
    // The list of criteria is one field of the record, yet both changes have to survive in it: 10
    // becomes 15 in the first entry, and 20 stays 25 in the second, as the colleague left it.
    change: async (editor) => {
      await enter(editor.locator('.repCriteria').first(), 'Threshold A', '15');
      await save(editor);
    },
    both: {
      isDev: true,
      repCriteria: [
        { ...REPS, thresholdA: 15 },
        { ...REPS, thresholdB: 25 },
      ],
    },
  },
  promo: {
    open: from(
      'view-promos',
      'promos',
      (couponId) => ({ couponId, expires: '2999-01-01', html: { en: 'Hi', fr: '' }, paymentPlans: [PLAN, PLAN] }),
      // The list names a promo by its id alone.
      async (page, text) => {
        // The coupon id is the random text, so the query finds this one promo, and its document id
        // is what the row in the list is looked up by.
        const { docs } = await services.firestore.collection('promos').where('couponId', '==', text).get();
        await chooseEdit('Edit Promo')(page, docs[0].id);
      },
    ),
    theirs: { expires: '2999-12-31', 'html.fr': 'Salut', paymentPlans: [{ ...PLAN, price: '$2' }, PLAN] },
    // The stored 2999-12-31 is shown in the American order, which is what has to be waited for.
    seen: (editor) => editor.getByText('12/31/2999'),
    // Two saves, from the inside out: first the page with the translations, then the promo itself.
    // French was empty when the editor opened, so writing back the whole `html` map would wipe out
    // "Salut". The brackets in the button's name are escaped because the name is read as a
    // pattern.
    change: async (editor, page) => {
      await press(editor, 'Custom HTML \\(optional\\)');
      // Hides the imported `texts` within this function: here it is the page with the
      // translations.
      const texts = page.locator('kv-edit-translations-page');
      await fillIn(texts.getByLabel('(de)'), 'Hallo');
      await save(texts);
      await enter(editor.locator('.plan').last(), 'Price', '$3');
      await save(editor);
    },
    both: {
      expires: '2999-12-31',
      html: { en: 'Hi', de: 'Hallo', fr: 'Salut' },
      paymentPlans: [
        { ...PLAN, price: '$2' },
        { ...PLAN, price: '$3' },
      ],
    },
  },
  banner: {
    open: from(
      'view-challenge-banners',
      'challenge-banners',
      (en) => ({ title: { en, de: '' }, active: ['dev'], showJoinChallengeBanner: null, challengeOptions: [] }),
      chooseEdit('Edit Banner'),
    ),
    theirs: { 'title.de': 'Ihre', challengeOptions: [{ challengeId: 'theirs' }] },
    // The banner starts without options, so a first one to remove can only be the colleague's.
    seen: (editor) => editor.getByRole('button', { name: 'Remove option 1' }),
    // Adds an option behind the colleague's. The English title, by which the row was found in the
    // list, is replaced only now that the editor is open.
    change: async (editor) => {
      await fillIn(editor.getByLabel('Challenge Name'), 'Ours');
      await press(editor, 'Add Challenge');
      // Without this wait `last()` below could still mean the colleague's row, and "ours" would be
      // written over "theirs".
      await editor.getByRole('button', { name: 'Remove option 2' }).waitFor();
      await enter(editor.locator('ion-item', { hasText: 'Challenge ID' }).last(), 'Challenge ID', 'ours');
      await save(editor);
    },
    both: {
      title: { en: 'Ours', de: 'Ihre' },
      active: ['dev'],
      challengeOptions: [{ challengeId: 'theirs' }, { challengeId: 'ours' }],
    },
  },
  challenge: {
    // The page of the description is opened before the colleague writes, so that its text is
    // already being edited when a second language arrives.
    open: async () => {
      const opened = await openChallenge({ description: { en: '<p>Before</p>' } });
      await press(opened.editor, texts.DESCRIPTION);
      await opened.editor.page().locator('kv-edit-challenge-description-page .ql-editor').waitFor();
      return opened;
    },
    theirs: { 'title.de': 'Ihre', 'description.de': '<p>Ihre</p>', showInvite: false },
    // The description is saved on its own page and the name in the modal behind it. "Cancel"
    // closes that modal and must not take back the name: it has been stored since it was filled
    // in. Each map keeps its English from here and its German from the colleague.
    change: async (editor, page) => {
      const description = page.locator('kv-edit-challenge-description-page');
      await description.locator('.ql-editor').fill('Ours');
      await press(description.locator('ion-footer'), texts.SAVE);
      await fillIn(editor.getByLabel(texts.CHALLENGE_NAME), 'Ours');
      await press(editor, texts.CANCEL);
    },
    both: {
      title: { en: 'Ours', de: 'Ihre' },
      description: { en: '<p>Ours</p>', de: '<p>Ihre</p>' },
      showInvite: false,
    },
  },
  'challenge’s workouts': {
    // Goes on to the page of the chosen workouts and waits for the first of their buttons, so the
    // list of two is loaded before the colleague adds a third.
    open: async () => {
      const opened = await openChallenge({ challengeType: 'collection', workoutSlugs: ['first', 'second'] });
      await opened.editor.getByText(texts.MANAGE_CHALLENGE_WORKOUTS).click();
      await opened.editor.page().locator('kv-edit-challenge-workouts-page kv-chosen-cards button').first().waitFor();
      return opened;
    },
    theirs: { showInvite: false, workoutSlugs: ['first', 'second', 'theirs'] },
    // The one row whose own change is given up. The list was changed on both sides, so saving asks
    // which is to stay; with the colleague's kept, "first" is still there although it was removed
    // here.
    change: async (_, page) => {
      const workouts = page.locator('kv-edit-challenge-workouts-page');
      await removeFirst(workouts);
      await save(workouts);
      await answer(page, texts.KEEP_THEIRS);
    },
    both: { showInvite: false, workoutSlugs: ['first', 'second', 'theirs'] },
  },
  'group’s owners': {
    // The admin gets the uid known beforehand, and the group starts without the owners that this
    // row is about. The modal counts as open once the admin's name is in it.
    open: async () => {
      const options = { admin: { uid: ADMINISTRATOR }, groups: ['Dock'] };
      const { path, admin, groupIds } = await createOrganization(options);
      const page = await openPage({ member: admin, path: `${path}/groups/${groupIds.Dock}` });
      await press(page.locator('kv-group-report-page'), 'Edit');
      await press(page.locator('ion-action-sheet'), texts.ADD_EDIT_OWNERS);
      const editor = page.locator('edit-owners-modal');
      await editor.getByText('Alex Admin').waitFor();
      return { editor, document: services.firestore.doc(`groups/${groupIds.Dock}`) };
    },
    theirs: { name: 'Theirs', ownerUids: ['theirs'] },
    // A click on the name is the whole change and stores it at once. The uid has to be added
    // behind the owner whom the colleague wrote in the meantime.
    change: (editor) => editor.getByText('Alex Admin').click(),
    both: { name: 'Theirs', ownerUids: ['theirs', ADMINISTRATOR] },
  },
  'member’s name': {
    // The first name is stored with a blank at its end. A form that trims it, and takes the
    // difference for a change, would write "Bo" over the colleague's "Theirs" although only the
    // last name was edited.
    open: async () => {
      const { path, admin, members } = await createOrganization({
        members: [{ firstName: 'Bo ', lastName: 'Before' }],
      });
      const page = await openPage({ member: admin, path: `${path}/manage-members/all` });
      await press(page.locator('portal-member-management-page'), 'Edit Bo Before');
      await press(page.locator('ion-action-sheet'), texts.EDIT_MEMBER_DETAILS);
      const editor = page.locator('kv-edit-member-details');
      await editor.getByLabel(texts.LAST_NAME).waitFor();
      return { editor, document: services.firestore.doc(`users/${members[0].uid}`) };
    },
    theirs: { 'profile.firstName': 'Theirs' },
    change: async (editor) => {
      await fillIn(editor.getByLabel(texts.LAST_NAME), 'Ours');
      await save(editor);
    },
    both: { profile: { firstName: 'Theirs', lastName: 'Ours' } },
  },
  'member’s own answers, on two devices': {
    // Both devices belong to the same member, so the second one's answers are written to the
    // member's own document. Two injured areas are needed to have two entries in the pain scale,
    // one for each side to change.
    open: async () => {
      const member = await createMember({
        userDoc: {
          profile: { workoutInterest: ['yoga'], injuryArea: ['knee', 'hip'], painScale: { knee: 1, hip: 1 } },
        },
      });
      const page = await openPage({ member, path: '/account/profile' });
      const editor = page.locator('kv-edit-profile-page');
      await editor.locator('details').first().waitFor();
      return { editor, document: services.firestore.doc(`users/${member.uid}`) };
    },
    theirs: { 'profile.workoutInterest': ['yoga', 'hiit'], 'profile.painScale.hip': 4 },
    change: async (editor) => {
      // One answer in a list and one in a map. `first()` takes the knee for the pain scale: it
      // goes from 1 to 2 here while the hip goes from 1 to 4 there. In the list the own "running"
      // stands before the "hiit" that came from the other device.
      for (const [fold, button] of [
        [texts.WORKOUT_INTEREST, 'Running'],
        [texts.PAIN_SCALE, texts.MODERATE],
      ]) {
        // The inner locator is made from the page because `has` is matched from the `details`
        // element inwards; one that began at the editor would look for the editor inside the fold.
        const answers = editor.locator('details', { has: editor.page().getByText(fold, { exact: true }) });
        await answers.locator('summary').click();
        await answers.getByRole('button', { name: button }).first().click();
      }
      await save(editor);
    },
    both: { profile: { workoutInterest: ['yoga', 'running', 'hiit'], painScale: { knee: 2, hip: 4 } } },
  },
  assignment: {
    open: openAssignment,
    theirs: { dueDate: '2999-02-20', requiredMinutes: 60, workouts: ['first', 'theirs'] },
    // Only the title is changed, so the saved draft must not carry back the date, the minutes or
    // the workouts that the modal was opened with.
    change: async (editor) => {
      await fillIn(editor.getByLabel('Title'), 'Ours');
      await press(editor, 'Save Draft');
    },
    both: { title: 'Ours', dueDate: '2999-02-20', requiredMinutes: 60, workouts: ['first', 'theirs'] },
  },
  // One of the two orders is lost, and whoever comes second says which.
  'assignment’s workouts': {
    // The workout is removed before the colleague writes, unlike in the other rows. Both sides
    // have then changed the same list from the same start, which is what brings up the question.
    open: async () => {
      const opened = await openAssignment();
      await removeFirst(opened.editor);
      return opened;
    },
    theirs: { dueDate: '2999-02-20', workouts: ['first', 'theirs'] },
    // The own list is chosen and is empty, as its one workout was removed, so the stored list has
    // to end up as [] and not as the colleague's two. The date isn't part of the question and
    // stays the colleague's.
    change: async (editor, page) => {
      await press(editor, 'Save Draft');
      await answer(page, texts.REPLACE);
    },
    both: { title: 'Before', dueDate: '2999-02-20', workouts: [] },
  },
  'own workout, on two devices': {
    // Goes through the step with the exercises to the one with the name. The editor has thus taken
    // in the list with "squat" alone, before the other device adds "lunge".
    open: async () => {
      const id = `-${randomUUID()}`;
      const workout = { id, name: 'Legs', category: 'strength', workout: ['squat'] } as CustomWorkoutDoc;
      const member = await createMember({ customWorkouts: [workout] });
      const page = await openPage({ member, path: `/custom/${id}` });
      await press(page.locator('kv-workout-page'), texts.CUSTOMIZE);
      await press(page.locator('ion-action-sheet'), texts.EDIT_EXISTING);
      await press(page.locator('kv-edit-workout-page'), texts.NEXT);
      const editor = page.locator('kv-edit-workout-details-page');
      await editor.getByLabel(texts.NAME, { exact: true }).waitFor();
      return { editor, document: services.firestore.doc(`users/${member.uid}/customWorkouts/${id}`) };
    },
    theirs: {
      description: 'Theirs',
      workout: ['squat', 'lunge'],
      exercisesWithOptions: [{ slug: 'squat' }, { slug: 'lunge' }],
    },
    // Only the name is edited. Saving from this last step must not send along the exercises that
    // the step before it was opened with.
    change: async (editor) => {
      await fillIn(editor.getByLabel(texts.NAME, { exact: true }), 'Ours');
      await save(editor);
    },
    both: { name: 'Ours', description: 'Theirs', workout: ['squat', 'lunge'] },
  },
  'favourites, on two devices': {
    // The member is given plain slugs, while the stored document holds objects with a `slug`. The
    // wait for the last row makes sure that the list is there before the other device changes it.
    open: async () => {
      const favorites = ['runners-stretch', 'boxing-basics', 'push-up-ladder'];
      const member = await createMember({ favorites });
      const page = await openPage({ member, path: '/favorites' });
      await press(page.locator('kv-favorites-page'), texts.EDIT);
      const editor = page.locator('kv-edit-favorites-page');
      await editor.locator('ion-item').last().waitFor();
      return { editor, document: services.firestore.doc(`users/${member.uid}/collections/favorites`) };
    },
    theirs: { workouts: [{ slug: 'runners-stretch' }, { slug: 'boxing-basics' }, { slug: 'theirs' }] },
    // Both sides remove something: the other device the third favourite, this one the first.
    // Neither may come back, and "theirs" has to stay, so two entries are left.
    change: async (editor) => {
      await removeFirst(editor);
      await save(editor);
    },
    both: { workouts: [{ slug: 'boxing-basics' }, { slug: 'theirs' }] },
  },
};

// `update` is needed for the dotted keys, which `set` would take as plain field names. A row
// without `seen` goes straight on to its own change. The record is polled because a press on a
// button ends before the write does, and where nothing is asked for in `both`, nothing is
// compared.
it.each(Object.entries(RECORDS))('%s', async (_, { open, theirs, seen, change, both }) => {
  const { editor, document } = await open();
  await document.update(theirs);
  await seen?.(editor).waitFor();
  await change(editor, editor.page(), document);
  await expect.poll(async () => (await document.get()).data()).toMatchObject(both);
});
