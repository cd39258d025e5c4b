import { isWebAddress } from '../webAddress';

test('only web addresses of the server are opened', () => {
  const web = ['https://example.com/a?b=1', ' HTTP://example.com'];
  const others = ['', undefined, 'javascript:alert(1)', 'file:///data/a', 'tel:999', 'intent://x', 'https:///x', 'example.com'];
  expect([...web, ...others].filter(isWebAddress)).toEqual(web);
});
