import { ports, projectId } from '../../local-cloud/addresses';

/** The link in the last mail that the authentication service sent to the address. */
export async function mailedLink(email: string): Promise<string> {
  const response = await fetch(`http://localhost:${ports.authentication}/emulator/v1/projects/${projectId}/oobCodes`);
  const { oobCodes } = (await response.json()) as { oobCodes: { email: string; oobLink: string }[] };
  const mail = oobCodes.findLast((code) => code.email === email);
  if (!mail) throw new Error(`No mail went to ${email}`);
  return mail.oobLink;
}
