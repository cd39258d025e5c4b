import { fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'expo-image';
import * as Linking from 'expo-linking';
import { Global } from '@/core/Global';
import { HtmlText, plainText } from '../HtmlText';
import { Picture } from '../Picture';

jest.mock('expo-linking', () => ({ openURL: jest.fn(async () => true) }));

beforeEach(() => {
  Global.INTERNET = true;
});

const show = (html: string) => render(<HtmlText html={html} />);
const pictures = () =>
  screen.UNSAFE_queryAllByType(Image).map((image) => (image.props as { source: { uri: string } }).source.uri);

test('formatted text keeps its order, blanks and forms', () => {
  show(
    '<p>We are <b>closed</b> until\n  <span style="color:#ff0000">noon</span>.<br>Sorry</p><ol><li>Wait</li><li>Come back</li></ol>',
  );
  expect(screen.getByText('We are closed until noon.\nSorry')).toBeTruthy();
  expect(screen.getByText('closed')).toHaveStyle({ fontWeight: '700' });
  expect(screen.getByText('noon')).toHaveStyle({ color: '#ff0000' });
  expect(screen.getByText('2.')).toBeTruthy();
  expect(screen.getByText('Come back')).toBeTruthy();
});

test('blocks in blocks without end are drawn as text', () => {
  const tags = ['div', 'b', 'ul><li'];
  for (const tag of tags) {
    show(`${`<${tag}>`.repeat(5000)}Window <i>cleaning</i><script>alert(1)</script>`);
    expect(screen.getByText('Window cleaning')).toBeTruthy();
  }
  expect(plainText(`${'<div>'.repeat(50_000)}Window <i>cleaning</i>`)).toBe('Window cleaning');
});

test('a text that comes as a number shows like any other', () => {
  show(1200 as unknown as string);
  expect(screen.getByText('1200')).toBeTruthy();
  render(<Picture decorative source={7 as unknown as string} />);
  expect(pictures()).toEqual(['7']);
});

test('nothing runs or opens by itself, and pictures come over https', () => {
  show(
    `<script>alert(1)</script><style>p{}</style><iframe src="https://x.example">frame</iframe>
     <p onclick="alert(2)">Terms</p><a href="javascript:alert(3)">trap</a> <a href="https://a.example/terms">here</a>
     <img src="http://a.example/1.png"><img src="//a.example/2.png"><img src="file:///etc/3.png"><img src="data:image/png;base64,AA">`,
  );
  expect(screen.queryByText(/alert|frame|p\{/)).toBeNull();
  expect(pictures()).toEqual(['https://a.example/1.png', 'https://a.example/2.png']);
  fireEvent.press(screen.getByText('trap'));
  expect(Linking.openURL).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('here'));
  expect(Linking.openURL).toHaveBeenCalledWith('https://a.example/terms');
});
