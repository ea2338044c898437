import '@ionic/core';

export default async function startGlobals() {}
