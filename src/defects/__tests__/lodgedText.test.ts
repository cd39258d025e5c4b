import { lodgedText } from '../lodgedText';

test("the server's message comes with the first issue of each half day", () => {
  jest.useFakeTimers();
  const at = (time: string, message?: string) => {
    jest.setSystemTime(new Date(time));
    return lodgedText(message).replace('Issue created successfully.', 'Done');
  };
  expect([
    at('2024-03-05T08:00', 'Thanks'),
    at('2024-03-05T11:59', 'Thanks'),
    at('2024-03-05T12:00', 'Thanks'),
    at('2024-03-06T12:30'),
    at('2024-03-06T13:00', 'Thanks'),
    at('2024-03-07T13:00', 'Thanks'),
  ]).toEqual(['Done\n\nThanks', 'Done', 'Done\n\nThanks', 'Done', 'Done', 'Done\n\nThanks']);
});
