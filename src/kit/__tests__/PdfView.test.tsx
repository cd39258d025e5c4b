import { fireEvent, render, screen } from '@testing-library/react-native';
import { Global } from '@/core/Global';
import { PdfView } from '../PdfView';

test('a document that could not be shown is fetched anew, and not taken from the phone’s copy', () => {
  Global.INTERNET = true;
  render(<PdfView uri="https://example.com/rules.pdf" />);
  const pdf = () => screen.UNSAFE_getByProps({ trustAllCerts: false });
  expect(pdf().props.source).toMatchObject({ cache: true });
  fireEvent(pdf(), 'error', new Error('This is no PDF'));
  fireEvent.press(screen.getByText('Try again'));
  expect(pdf().props.source).toMatchObject({ cache: false });
});
