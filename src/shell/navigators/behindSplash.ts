/** What opens from the splash. It is only named here: none of it runs before it is opened. */
export { DisplayContent } from './DisplayContent';
export { Login } from './Login';
export { holdersOf } from './tree';
