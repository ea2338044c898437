/*
 * Tests the way of invites from a file to the backend: reading the text, judging the table and
 * sending the list. Backend calls, alerts and toasts are replaced by mocks, while the parsing and
 * the checks run for real. The phrases are set to German words, so the headers are matched in
 * translation.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { writeForAll } from '../../../../../global/cloud/write-for-all';
import { type EditedInvite, saveInvite, submitInvites } from '../../../../../global/organizations/org-invites';
import { phraseStore } from '../../../../../global/translations/translate';
import { showAlert } from '../../../../../global/ui/alert';
import { invitesFromFile, newGroupNames, parseInviteFile } from './add-invites-page/invite-file';
import { isTableComplete } from './add-invites-page/invite-table';
import { sendInvites } from './send-invites';

vi.mock('../../../../../global/organizations/org-invites', () => ({ saveInvite: vi.fn(), submitInvites: vi.fn() }));
vi.mock('../../../../../global/organizations/org-documents', () => ({ database: vi.fn() }));
vi.mock('../../../../../global/cloud/write-for-all', () => ({ writeForAll: vi.fn() }));
vi.mock('../../../../../global/toast/toast', () => ({ showToast: vi.fn() }));
vi.mock('../../../../../global/ui/alert', () => ({ showAlert: vi.fn() }));
// Runs the work at once and passes its result on, so the code under test gets its answer without a
// loading screen.
vi.mock('../../../../../global/ui/loading', () => ({
  whileLoading: (work: () => unknown) => work(),
  presentLoading: vi.fn(),
}));

/**
 * A complete invite that the cases below alter one field at a time. It has no groups or message,
 * which are valid in any state.
 */
const ann: EditedInvite = { orgId: 'works', firstName: 'Ann', lastName: 'Lee', email: 'ann@a.example', locale: 'de' };

describe('a file of invites', () => {
  // Has to run before parseInviteFile below, which looks up the headers while the tests are still
  // being collected. In a beforeEach it would come too late.
  phraseStore.extend({
    FIRST_NAME: 'Vorname',
    LAST_NAME: 'Nachname',
    EMAIL: 'E-Mail',
    GROUP: 'Gruppe |||| Gruppen',
    MESSAGE: 'Text',
  });
  // Packs the oddities of spreadsheet files into one text: a byte order mark, semicolons, headers
  // in other case or with a trailing space, padded cells, an empty line and a line of separators
  // alone.
  const rows = parseInviteFile(
    '\uFEFFVORNAME;Nachname ;E-mail;Gruppe;Password (Optional)\r\nBo;Öst; bo@a.example;Dock ;long enough\r\n\r\n;;;;\r\nCy;Moor;cy@a.example;Yard;\r\nDi;Moor;di@a.example;;\r\n',
  );
  const groups = [{ id: 'd', name: 'Dock' }];

  it('is read by its translated headers, without its empty lines', () => {
    // Dock is known once its trailing space is gone, and Di's empty cell names no group, which
    // leaves Yard.
    expect(newGroupNames(rows, groups)).toEqual(['Yard']);
    // Cy gets no group because Yard has no id in the list. The language has no column in the file
    // and comes from the blank invite.
    expect(invitesFromFile(rows, groups, ann, false)).toMatchObject([
      { firstName: 'Bo', lastName: 'Öst', email: 'bo@a.example', groups: ['d'], locale: 'de' },
      { firstName: 'Cy', groups: [] },
      { firstName: 'Di', groups: [] },
    ]);
  });

  it("is refused without rows, and with another language's headers", () => {
    expect(() => parseInviteFile('Vorname;E-Mail\n')).toThrow('CSV_WITHOUT_ROWS');
    // The file has a row, so it passes the first check and fails on the missing "E-Mail" column.
    expect(() => parseInviteFile('First name;Email\nBo;bo@a.example')).toThrow('CSV_COLUMN_MISSING');
  });

  it('brings passwords for staff alone', () => {
    const passwords = (isStaff: boolean) =>
      invitesFromFile(rows, groups, ann, isStaff).map((invite) => invite.temporaryPassword);
    expect(passwords(true)).toEqual(['long enough', undefined, undefined]);
    expect(passwords(false)).toEqual([undefined, undefined, undefined]);
  });
});

// The first row is always complete, so the altered second row decides. The address in the second
// case repeats the first row's apart from case and a space, and the table can still be sent. A
// password fails with seven characters and passes with eight.
it.each<[Partial<EditedInvite>, boolean]>([
  [{}, true],
  [{ email: ' Ann@A.example' }, true],
  [{ email: 'ann@example' }, false],
  [{ lastName: ' ' }, false],
  [{ temporaryPassword: '1234567' }, false],
  [{ temporaryPassword: '12345678' }, true],
])('a table with %o can be sent: %s', (fields, isComplete) => {
  expect(isTableComplete([ann, { ...ann, email: 'bo@a.example', ...fields }])).toBe(isComplete);
});

describe('sending', () => {
  // Clears the recorded calls, so that the counts below cover one test only.
  beforeEach(() => void vi.clearAllMocks());

  it('answers the refused invites, and tells of them once', async () => {
    const refused = [
      { ...ann, firstName: 'Bo' },
      { ...ann, firstName: 'Cy' },
    ];
    // writeForAll answers with the items it could not write, here two of the three.
    vi.mocked(writeForAll).mockResolvedValue(refused);
    expect(await sendInvites([ann, ...refused])).toEqual(refused);
    // Two refusals still lead to a single alert.
    expect(showAlert).toHaveBeenCalledOnce();
  });

  it('hands a list with a password to the backend whole, and keeps it after a refusal', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    vi.mocked(submitInvites).mockRejectedValue(new Error('The address is taken.'));
    // One invite with a password is enough to send both through submitInvites, so saveInvite must
    // not be called even for the plain one.
    const invites = [ann, { ...ann, temporaryPassword: '12345678', temporaryPasswordInvite: true }];
    // The whole list comes back after the refusal, which lets the page keep every row for another
    // try.
    expect(await sendInvites(invites)).toEqual(invites);
    expect(saveInvite).not.toHaveBeenCalled();
    expect(showAlert).toHaveBeenCalledWith(expect.anything(), 'The address is taken.');
  });
});
