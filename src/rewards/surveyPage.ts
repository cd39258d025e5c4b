import type { Id } from '@/core/records';

/** What the survey pages of a challenge tell the app, and the scripts that make them do so. */

/** What somebody entered on the contact page of a survey, by the names of its fields. */
export type Contact = Partial<Record<'Name' | 'Email Address' | 'Country Code' | 'Phone Number', string>>;

export type SurveyMessage =
  /** The contact page was sent. */
  | { type: 'Contact'; formData: Contact }
  /** The survey is done. Some pages tell by themselves who answered. */
  | { type: 'Data'; survey_id: string; formData?: Contact | null };

/** A message of the page; nothing when it is none of these. */
export function readMessage(text: string): SurveyMessage | undefined {
  try {
    const message = JSON.parse(text) as SurveyMessage | null;
    return message?.type === 'Data' || message?.type === 'Contact' ? message : undefined;
  } catch {
    return undefined;
  }
}

/** The survey learns who answers; a guest has no id. */
export const surveyAddress = (page: string, user: Id): string =>
  `${page}${page.includes('?') ? '&' : '?'}userid=${encodeURIComponent(user)}`;

const inPage = (script: string) =>
  `try { document.body.style.backgroundColor = '#FFFFFF'; ${script} } catch (error) { console.log(error); }`;
const tellApp = 'window.ReactNativeWebView.postMessage';

const contactScript = inPage(`
  var form = document.getElementById('survey-form');
  if (form) form.addEventListener('submit', function () {
    var fields = { Name: 'name', 'Email Address': 'email', 'Country Code': 'countryCode', 'Phone Number': 'phone' };
    var formData = {};
    Object.keys(fields).forEach(function (title) {
      var input = document.getElementById(fields[title]);
      var text = input && input.value.trim();
      if (text) formData[title] = text;
    });
    ${tellApp}(JSON.stringify({ type: 'Contact', formData: formData }));
  });`);

const thankYouPage = 'reward-survey/thank-you';

/** Android tells of a page that failed as of one that is there. The script then runs in another: the survey may not have arrived. */
const thankYouScript = inPage(`
  var address = window.location.href;
  var survey_id = address.split('/').pop().split('?')[0];
  if (address.includes('${thankYouPage}')) ${tellApp}(JSON.stringify({ type: 'Data', survey_id: survey_id }));`);

/** The script for a page of a survey, if it is one of those that the app needs to hear from. */
export function scriptFor(address: string): string | undefined {
  if (address.includes('action=collect')) return contactScript;
  return address.includes(thankYouPage) ? thankYouScript : undefined;
}

/** Whether an address leads to the page that thanks for a survey, whatever it tells that page. */
export function isSurveyThanks(address: string, thanksPage: string): boolean {
  try {
    const [visited, expected] = [new URL(address), new URL(thanksPage)];
    return visited.origin === expected.origin && visited.pathname === expected.pathname;
  } catch {
    return false;
  }
}
