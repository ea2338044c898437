/** What the library hands to a plugin, in a program that is compiled for pages. */
interface Answer {
  request: Request;
  response: Response;
}

const isTheFile = ({ request, response }: Answer) =>
  response.ok &&
  (/(\.html|\/)$/.test(new URL(request.url).pathname) ||
    !response.headers.get('Content-Type')?.startsWith('text/html'));

/**
 * Many hosts answer for a missing file with the application's page, and while a new version is being sent, files are
 * missing. Kept as code, that page would leave every screen white for good: without the file the installation fails,
 * and the next visit tries again.
 */
export const refusePages = {
  async fetchDidSucceed({ request, response }: Answer): Promise<Response> {
    if (isTheFile({ request, response })) return response;
    // The browser may have kept the answer from a moment without the file.
    const fresh = await fetch(request.url, { cache: 'reload', credentials: 'same-origin' });
    if (isTheFile({ request, response: fresh })) return fresh;
    throw new Error(`${request.url} is not there`);
  },
};
