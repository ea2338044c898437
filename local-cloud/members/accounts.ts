import { ports, projectId } from '../addresses';

const service = `http://localhost:${ports.authentication}/identitytoolkit.googleapis.com/v1`;

/** Signs in as the application does. */
export async function signIn(email: string, password: string): Promise<{ idToken: string; refreshToken: string }> {
  return request('accounts:signInWithPassword?key=local', { email, password, returnSecureToken: true });
}

/** Moves the sign-up into the past, which the admin library can't. The application takes equal times for a new account. */
export async function setAccountTimes(uid: string, createdAt: number, lastLoginAt: number): Promise<void> {
  const times = { createdAt: String(createdAt), lastLoginAt: String(lastLoginAt) };
  await request(`projects/${projectId}/accounts:update`, { localId: uid, ...times });
}

async function request(operation: string, body: object) {
  const response = await fetch(`${service}/${operation}`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      // How the emulator knows the backend.
      Authorization: 'Bearer owner',
      // A kept connection may be closed by the emulator just when the next request wants it.
      Connection: 'close',
    },
    body: JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`The authentication emulator refused ${operation}: ${await response.text()}`);
  return response.json();
}
