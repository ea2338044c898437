import type { CloudResponse } from '../server/http';

interface StandInPage {
  title: string;
  text: string;
  button?: string;
  /** Where the button posts to, unless that is the page's own address. */
  action?: string;
  link?: { text: string; href: string };
}

const STYLE = `
  :root { color-scheme: light dark; font: 1rem/1.5 system-ui, sans-serif }
  main { max-width: 24rem; margin: 12vh auto; padding: 1.5rem; text-align: center }
  button { width: 100%; padding: 0.9rem; border: 0; border-radius: 0.5rem; font: inherit; font-weight: 700;
    background: #12669b; color: #fff; cursor: pointer }`;

/** A page in place of one of the payment service. Nothing on it may come from a request. */
export const standInPage = ({ title, text, button, action = '', link }: StandInPage, status = 200): CloudResponse => ({
  status,
  headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' },
  body: `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width"><title>${title}</title>
    <style>${STYLE}</style>
    <main>
      <h1>${title}</h1>
      <p>${text}</p>
      ${button ? `<form method="post" action="${action}"><button>${button}</button></form>` : ''}
      ${link ? `<p><a href="${link.href}">${link.text}</a></p>` : ''}
      <small>This page stands in for the payment service. No money moves.</small>
    </main></html>`,
});

export const unknownSessionPage = () => standInPage({ title: 'Not found', text: 'This session does not exist.' }, 404);

export const redirect = (address: string): CloudResponse => ({ status: 303, headers: { Location: address } });
