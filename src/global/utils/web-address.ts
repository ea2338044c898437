/** Whether something that was typed leads to a web page or file, and not to a script or another application. */
export const isWebAddress = (text: string): boolean => /^https?:\/\/\S+$/i.test(text.trim());
