/*
 * Turns the route table for the given inputs into Ionic's router elements, with the redirects
 * after the routes.
 */
import { Capacitor } from '@capacitor/core';
import { h } from '@stencil/core';
import { takeOverRouter } from '../../../global/routing/router';
import type { RouteInputs, RouteRecord } from './route-record';
import { routeTable } from './route-table';

/** The router with every page that can be opened now. */
export function renderRouteTable(inputs: RouteInputs) {
  // The platform matters because a partner's sign-in page is a redirect target only outside the
  // native apps.
  const { routes, redirects } = routeTable(inputs, Capacitor.isNativePlatform());
  return (
    <ion-router useHash={false} ref={takeOverRouter}>
      {routes.map(renderRoute)}
      {redirects.map(({ from, to }) => (
        <ion-route-redirect from={from} to={to} />
      ))}
    </ion-router>
  );
}

/**
 * Calls itself for children, so the elements nest as the records do.
 */
function renderRoute({ path, component, props, children }: RouteRecord) {
  return (
    <ion-route url={path} component={component} componentProps={props}>
      {children?.map(renderRoute)}
    </ion-route>
  );
}
