import { runInNewContext } from 'node:vm';
import { isSurveyThanks, readMessage, scriptFor, surveyAddress } from '../surveyPage';
import { gameResult } from '../webGameResult';

test('a survey learns who answers', () => {
  expect(surveyAddress('https://a.example/s', 7)).toBe('https://a.example/s?userid=7');
  expect(surveyAddress('https://a.example/s?x=1', '')).toBe('https://a.example/s?x=1&userid=');
});

test.each([
  ['https://a.example/game?score=50&page=end-page', 'passed'],
  ['https://a.example/game?page=1&score=51points&score=3&x=end-page', 'passed'],
  ['https://a.example/game?score=49&page=end-page', 'failed'],
  ['https://a.example/game?score=many&page=end-page', 'failed'],
  ['https://a.example/end-page', 'failed'],
  ['https://a.example/game?score=50', undefined],
])('a web game that ends at %s: %s', (address, result) => {
  expect(gameResult(address, { id: 1, task_score: '50' })).toBe(result);
});

test.each([
  ['https://survey.example.com/thanks/?id=7', true],
  ['https://SURVEY.example.com/thanks/', true],
  ['http://survey.example.com/thanks/', false],
  ['https://survey.example.com/thanks/more', false],
  ['https://evil.example/?next=https://survey.example.com/thanks/?', false],
  ['', false],
])('the page that thanks for a survey: %s', (address, expected) => {
  expect(isSurveyThanks(address, 'https://survey.example.com/thanks/')).toBe(expected);
});

test('a survey is done once its last page is there, and not where that failed to load', () => {
  const last = 'https://a.example/reward-survey/thank-you/HOME-24?src=app';
  const postMessage = jest.fn();
  for (const href of ['chrome-error://chromewebdata/', 'https://a.example/contact?action=collect', last]) {
    const page = { location: { href }, ReactNativeWebView: { postMessage } };
    runInNewContext(scriptFor(last) ?? '', { window: page, document: { body: { style: {} } } });
  }
  expect(postMessage.mock.calls).toEqual([['{"type":"Data","survey_id":"HOME-24"}']]);
});

test.each(['', 'null', '{"type":"Other"}', 'no JSON'])('a page may say anything: %s', (text) => {
  expect(readMessage(text)).toBeUndefined();
});
