import { beforeAll, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { leavePage } from '../pages/leave-page';
import type { SwipeHandler } from './back-swipe';
import { followLinks, goTo, pushPage, showAddress } from './go-to';
import { currentAddress, currentEntry } from './history-entries';
import { forgetWaitingPages } from './outlets';
import { type BackObstacle, startRouting, takeOverRouter } from './router';
import { onPageLeave, shownPage } from './shown-page';

interface RoutedOutlet extends Element {
  setRouteId(tag: string, params?: object): Promise<{ element: HTMLElement; markVisible(): Promise<void> }>;
}

/**
 * Tests assign it anew. `startRouting` gets a function that reads it at each call, so a later
 * assignment still counts.
 */
let findObstacle: BackObstacle;
/** What the router makes of an address that leads on, by the path. */
let redirects: Record<string, string> = {};

/** Stands for the UI kit's outlet, with what its transition leaves on the pages. */
function addOutlet(parent: Element) {
  const commit = async (entering: Element, leaving?: HTMLElement, { direction }: { direction?: string } = {}) => {
    leaving?.dispatchEvent(new Event('ionViewWillLeave'));
    entering.dispatchEvent(new Event('ionViewWillEnter'));
    entering.classList.remove('ion-page-invisible');
    // The page is hidden but not removed. Whoever shows it again has to undo this style, or it
    // stays invisible.
    if (leaving && direction === 'back') leaving.style.display = 'none';
    return true;
  };
  const outlet = Object.assign(document.createElement('ion-router-outlet'), { commit });
  parent.append(outlet);
  // The listener sits on the window, so the outlet must be in the document first and the event
  // must bubble. Dispatching is synchronous: `setRouteId` is there when this returns.
  outlet.dispatchEvent(new Event('ionNavWillLoad', { bubbles: true }));
}

/** Stands for the UI kit's router: "/frame/home:7" is an "x-home-page" with the slug "7" in an "x-frame-page". */
async function route(parent: Element, [step, ...inner]: string[]) {
  // "/frame/home:7" arrives as "frame" and "home:7". The first step goes to the outlet in
  // `parent`, the rest to the page which that outlet answers with, until no step is left.
  if (!step) return;
  const [name, slug] = step.split(':');
  if (!parent.querySelector('ion-router-outlet')) addOutlet(parent);
  const outlet = parent.querySelector('ion-router-outlet') as unknown as RoutedOutlet;
  const { element, markVisible } = await outlet.setRouteId(`x-${name}-page`, slug ? { slug } : {});
  // The inner pages come before the outer one is made visible, because the outermost `markVisible`
  // looks for the innermost page to report it as shown.
  await route(element, inner);
  await markVisible();
}

/**
 * Travelling through the history ends in a later "popstate", so the shown page has to be polled
 * for. The result must be awaited.
 */
const shows = (name: string) => expect.poll(() => shownPage()?.localName).toBe(`x-${name}-page`);
/**
 * Counts hidden pages too, which is how a test tells a page that waits from one that was removed.
 */
const count = (name: string) => document.querySelectorAll(`x-${name}-page`).length;

beforeAll(() => {
  const push = (address: string) => {
    const target = redirects[address];
    // The address is swapped within the present entry, so a redirect adds none.
    if (target) showAddress(target);
    return route(document.body, (target ?? address).split('?')[0].split('/').slice(1));
  };
  startRouting(() => findObstacle());
  takeOverRouter({ push } as never);
  const address = location.href;
  // What `beforeAll` returns runs after the last test, and gives the test page its own address
  // back.
  return () => void showAddress(address);
});

beforeEach(async () => {
  findObstacle = () => undefined;
  redirects = {};
  await goTo('/frame/home', 'root');
  // This spares the page that is shown, so home has to be there before what earlier tests left
  // waiting is dropped.
  forgetWaitingPages();
  await goTo('/frame/home', 'root');
});

it('keeps a frame and its pages under a player, tells them so, and removes the player', async () => {
  const home = shownPage()!;
  const heard: string[] = [];
  for (const event of ['ionViewWillEnter', 'ionViewWillLeave']) home.addEventListener(event, () => heard.push(event));
  home.innerHTML = '<h1>Home</h1>';
  // The count shows when the callback runs: at 0 players, the page is told before its successor
  // stands in the document.
  const stopListening = onPageLeave(() => heard.push(`leaving with ${count('class-player')} players`));

  await goTo('/class-player');
  stopListening();
  await goTo('/frame/settings');
  expect([count('frame'), count('home'), count('class-player')]).toEqual([1, 1, 0]);

  // The entries are home, player, settings, so two steps back lead to home.
  history.go(-2);
  await shows('home');
  expect(shownPage()).toBe(home);
  expect(heard).toEqual(['leaving with 0 players', 'ionViewWillLeave', 'ionViewWillEnter']);
  expect([document.title, count('settings')]).toEqual(['Home', 0]);
});

it('shows a frame again that slid out on the way back', async () => {
  await goTo('/menu/library');
  await goTo('/frame/plan');
  // The whole frame is the leaving page here, and `commit` hides it. The next address needs the
  // same frame again.
  history.back();
  await shows('library');
  await goTo('/frame/workouts');
  // This is false if an ancestor has `display: none`, so it covers the frame as well as the page
  // in it.
  expect(shownPage()!.checkVisibility()).toBe(true);
});

it('moves by the links in a text, and leaves files, other tabs and the editor’s links to the browser', async () => {
  followLinks();
  const followed: string[] = [];
  // Added to the window after the listener of `followLinks`, so it runs second and sees whether
  // that one took the click. It then prevents the rest, or the browser would leave the test page.
  const stay = (click: MouseEvent) => {
    if (!click.defaultPrevented) followed.push((click.target as Element).id);
    click.preventDefault();
  };
  window.addEventListener('click', stay);
  onTestFinished(() => window.removeEventListener('click', stay));
  const home = shownPage()!;
  home.innerHTML = `
    <a id="file" href="/plan.pdf">x</a>
    <a id="tab" href="/frame/plan" target="_blank">x</a>
    <div contenteditable><a id="edited" href="/frame/plan">x</a></div>
    <p><a href="/frame/plan?from=text">Our <b>plans</b></a></p>`;
  for (const link of home.querySelectorAll<HTMLElement>('[id]')) link.click();
  expect(followed).toEqual(['file', 'tab', 'edited']);
  // The click lands on an element inside the link, which has to be found from there. It has no id
  // to note, and the count of 3 below shows that it was taken.
  home.querySelector('b')!.click();
  await shows('plan');
  expect([location.search, followed.length]).toEqual(['?from=text', 3]);

  // The kit's links lie in a shadow, and listen for themselves.
  const link = document.createElement('a');
  link.href = '/frame/plan';
  const openHere = vi.fn();
  link.addEventListener('click', openHere);
  // Seen from the window, the target of a click in a shadow is its host. Only the composed path
  // still holds the link.
  shownPage()!.appendChild(document.createElement('div')).attachShadow({ mode: 'open' }).append(link);
  const preventOtherTab = (click: Event) => click.preventDefault();
  // Stopping the propagation doesn't keep other listeners on the window from running, so this one
  // still prevents the new tab.
  window.addEventListener('click', preventOtherTab, { capture: true, once: true });
  link.dispatchEvent(new MouseEvent('click', { ctrlKey: true, bubbles: true, composed: true, cancelable: true }));
  expect(openHere).not.toHaveBeenCalled();
});

it('pushes a page with its properties once, and finds it again by the forward button', async () => {
  const home = shownPage()!;
  const member = { uid: 'robin' };
  await Promise.all([pushPage(home, 'x-report-page', { member }), pushPage(home, 'x-report-page', { member })]);
  const report = shownPage()!;
  expect([location.pathname, report.parentElement]).toEqual(['/frame/home', home.parentElement]);

  await Promise.all([leavePage(report), leavePage(report)]);
  await shows('home');
  // The entry's address names only home. The tag and `member` come from what is kept in
  // `pushedPages` for its position.
  history.forward();
  await shows('report');
  expect(shownPage()).toHaveProperty('member', member);

  await goTo('/frame/home');
  await shows('home');
});

it('gives the browser’s back button to what lies over the page, but not the page’s own leaving', async () => {
  await goTo('/frame/custom');
  // The browser has already changed the address when "popstate" comes. Returning the path proves
  // that the entry was restored before the obstacle was asked.
  const close = vi.fn(() => location.pathname);
  findObstacle = () => close;
  history.back();
  await expect.poll(() => close).toHaveReturnedWith('/frame/custom');
  await shows('custom');

  await leavePage(shownPage()!);
  await shows('home');
  expect(close).toHaveBeenCalledOnce();
});

it('stays where it is when the browser’s back button is pressed again before the first press was undone', async () => {
  await goTo('/frame/custom');
  await goTo('/class-player');
  const { position } = currentEntry();
  const ask = vi.fn(() => [location.pathname, currentEntry().position]);
  findObstacle = () => ask;
  // The second press takes the place of the way forward.
  vi.spyOn(history, 'go').mockImplementationOnce(() => history.back());
  // With home at position n, the player is at n + 2. The first press leads to n + 1 and the
  // replaced `go` to n, yet the obstacle must be asked at n + 2.
  history.back();
  await expect.poll(() => ask).toHaveReturnedWith(['/class-player', position]);
  expect(shownPage()?.localName).toBe('x-class-player-page');
});

it('goes past an entry from before the sign-in that leads to the very page that was left', async () => {
  await goTo('/frame/help');
  await goTo('/welcome');
  await goTo('/login');
  redirects = { '/welcome': '/frame/home', '/login': '/frame/home' };
  // The entries are now home, help, welcome, home. Back reaches "/welcome", which leads to home
  // again, so the way has to go on to help.
  await goTo('/frame/home', 'root');
  history.back();
  await shows('help');
  expect(location.pathname).toBe('/frame/help');
});

it('lets the arrow go further back when the page before doesn’t come for long, but not for a double tap', async () => {
  const { position } = currentEntry();
  customElements.define(
    'x-late-page',
    class extends HTMLElement {
      componentOnReady = () => new Promise(() => {});
    },
  );
  void goTo('/frame/late');
  await goTo('/frame/help');
  const help = shownPage()!;
  // Only this clock is faked: the polls need real timers, while the time between two taps must be
  // under the test's control.
  vi.useFakeTimers({ toFake: ['performance'] });
  onTestFinished(() => void vi.useRealTimers());
  for (const _tap of [1, 2]) {
    await leavePage(help);
    await expect.poll(() => currentEntry().position).toBe(position + 1);
  }
  vi.advanceTimersByTime(6000);
  await leavePage(help);
  await shows('home');
  expect(currentEntry().position).toBe(position);
});

it('goes back by a swipe from the edge, unless it is broken off', async () => {
  await goTo('/frame/workout');
  const workout = shownPage()!;
  const { swipeHandler } = workout.parentElement as unknown as { swipeHandler: SwipeHandler };
  const swipe = async (isDone: boolean) => {
    expect(swipeHandler.canStart()).toBe(true);
    await swipeHandler.onStart();
    swipeHandler.onEnd(isDone);
  };
  const { position } = currentEntry();
  await swipe(false);
  expect([shownPage(), currentEntry().position]).toEqual([workout, position]);

  await swipe(true);
  await shows('home');
  expect([currentEntry().position, count('home'), count('workout')]).toEqual([position - 1, 1, 0]);

  // There the same swipe opens the menu.
  await goTo('/frame/settings');
  shownPage()!.innerHTML = '<ion-menu-button>Menu</ion-menu-button>';
  expect(swipeHandler.canStart()).toBe(false);
});

it('finds the first page again under the spare entry of a modal, not a copy or a page once pushed there', async () => {
  const { position } = currentEntry();
  // `history.go(0)` would reload the page.
  if (position) history.go(-position);
  await expect.poll(() => currentEntry().position).toBe(0);
  await goTo('/frame/favorites', 'root');
  const first = shownPage()!;
  await pushPage(first, 'x-report-page');
  await leavePage(shownPage()!);
  await shows('favorites');

  // The report once stood at position 1, just where the entry added for the modal comes to lie.
  // Going back to it must uncover the favorites.
  window.dispatchEvent(new Event('ionModalWillPresent'));
  await goTo('/frame/workout');
  const { swipeHandler } = shownPage()!.parentElement as unknown as { swipeHandler: SwipeHandler };
  expect(swipeHandler.canStart()).toBe(true);
  await leavePage(shownPage()!);
  await expect.poll(() => count('workout')).toBe(0);
  expect([shownPage() === first, count('favorites'), count('report')]).toEqual([true, 1, 0]);
});

it('follows a page that leads on while it loads, which never comes itself', async () => {
  customElements.define(
    'x-detour-page',
    class extends HTMLElement {
      componentOnReady = () => goTo('/frame/help', 'root');
    },
  );
  void goTo('/frame/detour');
  await shows('help');
  expect(count('detour')).toBe(0);
  await leavePage(shownPage()!);
  await shows('home');
});

it('goes on when the member no longer wants a page whose code is on its way, also in a new frame', async () => {
  const home = shownPage()!;
  for (const tag of ['x-slow-page', 'x-slow-frame-page']) {
    const componentOnReady = () => new Promise(() => {});
    // A class can be registered for one tag only, so each round makes a new one.
    customElements.define(
      tag,
      class extends HTMLElement {
        componentOnReady = componentOnReady;
      },
    );
  }
  for (const address of ['/frame/slow', '/slow-frame/home', '/other/slow']) {
    void goTo(address);
    await expect.poll(() => document.querySelector('.kv-on-its-way')).not.toBeNull();
    expect(home.checkVisibility()).toBe(true);
    await goTo('/frame/help');
    expect([shownPage()?.localName, count('slow'), count('slow-frame'), count('other')]).toEqual([
      'x-help-page',
      0,
      0,
      0,
    ]);

    void goTo(address);
    // The entries since home are the address, help and the address again.
    history.go(-3);
    await shows('home');
    expect([shownPage() === home, home.checkVisibility()]).toEqual([true, true]);
    expect(document.querySelector('.kv-on-its-way')).toBeNull();
  }
});

it('hands a page its parameters decoded, once, and takes careless addresses', async () => {
  // "%2525" decoded once is "%25"; twice would give "%". The bare percent sign is no valid escape
  // and has to come through unharmed.
  await goTo('//frame/sport:Frühsport 100% 50%2525');
  expect(shownPage()).toHaveProperty('slug', 'Frühsport 100% 50%25');
  history.replaceState(null, '', `${location.origin}//frame/home`);
  showAddress(currentAddress());
  expect(location.pathname).toBe('/frame/home');
});

it('puts an address up without moving, and takes it down unless the member has moved on', async () => {
  showAddress('/frame/editor')();
  expect(location.pathname).toBe('/frame/home');

  const takeDown = showAddress('/frame/editor');
  expect([location.pathname, count('editor')]).toEqual(['/frame/editor', 0]);
  await goTo('/frame/help');
  takeDown();
  expect(location.pathname).toBe('/frame/help');
});

it('keeps only the last few pages, and none for another member', async () => {
  for (const name of 'abcdefgh') await goTo(`/frame/${name}`);
  // With "h" shown, "c" still waits five pages back and "b" is gone.
  expect([count('b'), count('c')]).toEqual([0, 1]);

  forgetWaitingPages();
  await goTo('/welcome', 'root');
  expect(count('frame')).toBe(0);
});
