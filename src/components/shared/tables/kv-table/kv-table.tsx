import { Component } from '@stencil/core';

/** The scrolling frame that `renderTable` and `renderSheet` draw into. It brings the styles along, so that no page has to list them. */
@Component({ tag: 'kv-table', styleUrl: 'kv-table.css' })
export class KvTable {}
