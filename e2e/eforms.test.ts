import { brands, expect, test, type App } from './app';
import { press, reads } from './hand';
import { draw, greyPicture, look } from './pictures';

const submitPath = '/owner/eForm/submitEForm';

/** Opens a new form from the list of those that were handed in. */
async function openForm(app: App, name: string) {
  await app.open('EformMainScreen');
  await app.page.getByRole('button', { name: 'Select Form' }).click();
  await app.page.getByTestId('page Select Form').getByText(name).click();
  await app.sees('EformDetails');
}

async function choosePicture(app: App, question: string, source = 'Choose From Library') {
  const box = app.page.getByRole('group', { name: question });
  await box.getByRole('button', { name: 'Attach File' }).click();
  const chooser = app.page.waitForEvent('filechooser');
  await app.page.getByRole('button', { name: source }).click();
  await (await chooser).setFiles(await greyPicture(app));
  return box;
}

/** Answers a question with a picture. */
async function attach(app: App, question: string, source?: string) {
  const box = await choosePicture(app, question, source);
  await expect(box.getByRole('button', { name: 'Photo 1' })).toBeVisible();
}

/** Fills in the form for an access card. */
async function askForCard(app: App) {
  const { page } = app;
  await page.getByLabel('Name on the Card:').fill('Hafiz');
  await page.getByRole('button', { name: /^Date of Birth/ }).click();
  await page.getByRole('button', { name: /, 5 \w+ \d{4}/ }).click();
  await page.getByRole('checkbox', { name: 'Lost card' }).click();
  await attach(app, 'Portrait Photo:');
}

/** From now on that form begins with another question. */
async function addQuestion({ page }: App) {
  const question = { id: '0', type: 'text', required: 'Yes', question: 'Old Card No.:', rules: 'non_official', choices: '' };
  await page.route('**/getEFormdetail**', async (route) => {
    const response = await route.fetch();
    const reply = (await response.json()) as { Data: { eformConfig: { configuration: object[] } } };
    reply.Data.eformConfig.configuration.unshift(question);
    await route.fulfill({ response, json: reply });
  });
}

async function submit(app: App) {
  await app.page.getByRole('button', { name: 'Submit' }).click();
  await expect(app.page.getByText('You have successfully submitted this form')).toBeVisible();
  await app.answer('OK');
  await app.sees('EformMainScreen');
}

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('a form with every kind of field arrives as it was filled in, and as it was amended', async ({ app, page, server }) => {
      await app.startAtHome();
      await openForm(app, 'Renovation Permit');
      await expect(page.getByRole('link', { name: 'house rules' })).toBeVisible();
      await expect(page.getByLabel('Deposit Receipt No.:')).not.toBeEditable();
      await expect(page.getByRole('checkbox', { name: 'Worker list' })).toBeDisabled();
      await app.shot('eform-new');
      // The server counts this question before those above it.
      await page.getByRole('button', { name: 'Submit' }).click();
      await expect(page.getByText('Please fill Type of Renovation', { exact: true })).toBeVisible();
      await app.answer('OK');
      await expect(page.getByText('Please fill this in.')).toBeInViewport();
      await app.shot('eform-missing');

      await page.getByRole('radio', { name: 'Major, with hacking' }).click();
      for (const area of ['Balcony', 'Bathroom', 'Kitchen', 'Bathroom']) await page.getByRole('checkbox', { name: area }).click();
      await page.getByLabel('Contractor Company:').fill('Bina Jaya & Söhne');
      await page.getByLabel('Description of Works:').fill('New tiles\nand a sink ');
      await page.getByRole('button', { name: /^Start of Works/ }).click();
      await page.getByRole('button', { name: /choose a year/ }).click();
      await app.shot('eform-year');
      await page.getByRole('button', { name: '2031' }).click();
      await page.getByRole('button', { name: /, 12 \w+ 2031/ }).click();
      await page.getByRole('button', { name: /^First Delivery/ }).click();
      await page.getByRole('button', { name: /, 5 \w+ \d{4}/ }).click();
      await page.getByRole('radio', { name: '12 hours' }).click();
      await page.getByRole('radio', { name: '05' }).click();
      await page.getByRole('radio', { name: 'AM' }).click();
      await page.getByRole('button', { name: 'Confirm' }).click();
      await attach(app, 'Photo of the Area (before):', 'Take Photo');
      const signature = page.getByRole('group', { name: "Applicant's Signature:" });
      await signature.getByRole('button', { name: 'Sign here' }).click();
      await draw(app, 'Signature', [0.2, 0.5], [0.8, 0.5]);
      await app.shot('eform-signature');
      await page.getByRole('button', { name: 'Cancel' }).click();
      await signature.getByRole('button', { name: 'Signature' }).click();
      await page.getByRole('button', { name: 'Remove Signature' }).click();
      await signature.getByRole('button', { name: 'Sign here' }).click();
      await draw(app, 'Signature', [0.5, 0.2], [0.5, 0.8]);
      await page.getByRole('button', { name: 'Cancel' }).click();
      await expect(signature.getByRole('button', { name: 'Signature' })).toBeVisible();
      await app.shot('eform-filled');
      await submit(app);

      const sent = server.world.submissions.at(-1)!;
      const file = (id: number) => server.world.files.get(sent.answers[id] as string)!;
      const entered: Record<string, unknown> = {
        7: 'Major, with hacking',
        8: ['Balcony', 'Kitchen'],
        12: server.world.user('owner').name,
        13: '',
        21: expect.any(String),
        22: '',
        23: expect.any(String),
        // Browsers write line ends so.
        30: 'New tiles\r\nand a sink ',
        31: 'Bina Jaya & Söhne',
        40: '',
        41: '',
        42: '',
        43: '',
        44: '',
        45: '',
        intro: '',
        start: expect.stringMatching(/^2031-\d\d-12$/),
        delivery: expect.stringMatching(/^\d{4}-\d\d-05 12:05 AM$/),
      };
      expect(sent.answers).toEqual(entered);
      expect([file(21).name, file(23).name]).toEqual(['photo_of_the_area_before.jpg', 'applicant_s_signature.jpg']);
      expect(await look(app, sent.answers[21] as string, [[0.5, 0.5]])).toEqual({ size: [700, 500], colours: ['128,128,128'] });
      const { colours } = await look(app, sent.answers[23] as string, [
        [0.5, 0.5],
        [0.3, 0.5],
      ]);
      expect(colours).toEqual(['0,0,0', '255,255,255']);

      const pictures = [file(21).content, file(23).content];
      Object.assign(sent, { category: 'further_action_statuses', status: 'Further Action Required' });
      sent.answers[42] = 'Please add the approved drawing.';
      await app.open('EformMainScreen');
      await expect(page.getByText('Submitted', { exact: true })).toBeHidden();
      await page
        .getByRole('button', { name: /Renovation Permit/ })
        .first()
        .click();
      await expect(page.getByLabel("Management's Remarks:")).toHaveValue('Please add the approved drawing.');
      await app.shot('eform-amend');
      await page.getByRole('checkbox', { name: 'Balcony' }).click();
      await attach(app, 'Approved Drawing:');
      await submit(app);
      await expect(page.getByText('Resubmitted')).toBeVisible();
      expect(sent.answers).toEqual({
        ...entered,
        8: ['Kitchen'],
        22: expect.any(String),
        42: 'Please add the approved drawing.',
        44: [],
      });
      expect([file(21).content, file(23).content]).toEqual(pictures);
    });

    test('what was handed in can be found and looked at', async ({ app, page, server }) => {
      server.faults.push({ path: '/owner/eForm/getSubmissionListV2', kind: 'unreadable' });
      await app.startAtHome();
      await app.open('EformMainScreen');
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByText('#EF-7001')).toBeVisible();
      await app.shot('eforms');
      // The first try, the list, and the end behind it, which is looked for once.
      await page.waitForTimeout(300);
      expect(server.received.filter(({ path }) => path === '/owner/eForm/getSubmissionListV2')).toHaveLength(3);
      await page.getByPlaceholder('Search Form...').fill('service LIFT');
      await expect(page.getByText('#EF-7002')).toBeHidden();
      await page.getByPlaceholder('Search Form...').fill('7002');
      await page.getByText('#EF-7002').click();
      await expect(page.getByLabel('Name on the Card:')).toHaveValue(server.world.user('owner').name);
      await expect(page.getByRole('button', { name: 'Submit' })).toBeHidden();
      await app.shot('eform-locked');
      await page.getByRole('button', { name: 'Photo 1' }).click();
      await app.sees('ImageDisplay');
    });
  });

test('on a bad line nothing that was entered is lost or handed in twice', async ({ app, page, server }) => {
  const { submissions } = server.world;
  const before = submissions.length;
  await app.startAtHome();
  await openForm(app, 'Access Card');
  // Whoever fills in a form hears nothing of what the app asks for meanwhile.
  await page.getByLabel('Name on the Card:').waitFor();
  server.faults.push({ path: '/owner/eForm/getEFormdetail', kind: 'code', code: 502, message: 'Bad gateway' });
  await askForCard(app);

  await app.pull(page.getByText('Damaged card'));
  await app.answer('NO');
  await page.getByRole('button', { name: 'Back' }).click();
  await app.answer('NO');
  await app.cutConnection();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('No internet connection was detected.')).toBeVisible();
  await app.answer('OK');
  await app.cutConnection(false);
  server.faults.push({ path: submitPath, kind: 'drop reply' });
  await page.getByRole('button', { name: 'Submit' }).dblclick();
  await reads(app, 'Server cannot be reached.');
  expect(submissions).toHaveLength(before + 1);
  await page.getByRole('button', { name: 'Submit' }).click();
  await reads(app, 'Send again?', 'NO');
  await expect(page.getByLabel('Name on the Card:')).toHaveValue('Hafiz');
  expect(submissions.slice(before).map(({ answers }) => answers)).toMatchObject([{ 1: 'Hafiz', 3: ['Lost card'] }]);
});

test('a form that comes late, after a pull, takes nothing away that was entered since', async ({ app, page, server }) => {
  await app.startAtHome();
  await openForm(app, 'Access Card');
  const name = page.getByLabel('Name on the Card:');
  await name.waitFor();
  server.faults.push({ path: '/owner/eForm/getEFormdetail', kind: 'slow', milliseconds: 6000 });
  await app.pull(page.getByText('Damaged card'));
  await expect(page.getByTestId('loading')).toBeHidden({ timeout: 5000 });
  await name.fill('Hafiz');
  await page.waitForTimeout(3000);
  await expect(name).toHaveValue('Hafiz');
});

test('a form whose questions changed meanwhile puts no answer under another one', async ({ app, page, server }) => {
  await app.startAtHome();
  await openForm(app, 'Access Card');
  await askForCard(app);
  await addQuestion(app);
  // What was asked for while the form was filled in is old by then.
  await page.evaluate(() => {
    const now = Date.now.bind(Date);
    Date.now = () => now() + 30_000;
  });
  await page.getByRole('button', { name: 'Submit' }).click();
  await reads(app, 'The questions of this form have changed meanwhile.');
  await expect(page.getByLabel('Name on the Card:')).toHaveValue('Hafiz');
  await expect(page.getByRole('checkbox', { name: 'Lost card' })).toBeChecked();
  await page.getByRole('button', { name: 'Submit' }).click();
  await reads(app, 'Please fill Old Card No.');
  expect(server.received.filter(({ path }) => path === submitPath)).toEqual([]);
  // The picture has moved with its question, and its file is still there.
  await page.getByLabel('Old Card No.:').fill('4711');
  await submit(app);
});

test('an amendment goes out whole or not at all', async ({ app, page, server }) => {
  const submission = server.world.submissions.find(({ category }) => category === 'further_action_statuses')!;
  const picture = '**/tile-chipped.jpg';
  await page.route(picture, (route) => route.fulfill({ status: 503 }));
  await app.startAtHome();
  await app.open('EformMainScreen');
  await page.getByText('#EF-7003').click();
  await page.getByLabel('Contractor Company:').fill('Another one');
  await page.getByRole('button', { name: 'Submit' }).click();
  await reads(app, 'Server cannot be reached.');
  expect(submission.category).toBe('further_action_statuses');

  // What the office and a joint owner do meanwhile stays. Pictures that the server has lost don't stand in the way.
  await page.unroute(picture);
  Object.assign(submission.answers, {
    21: '/media/uploads/gone.jpg',
    30: 'Wall tiles alone',
    40: 'R-17',
    43: '/media/uploads/gone.jpg',
  });
  await press(app, 'Submit');
  await reads(app, 'Please fill Photo of the Area (before)');
  await attach(app, 'Photo of the Area (before):');
  await submit(app);
  expect(submission.answers).toMatchObject({
    21: expect.stringMatching(/uploads/),
    30: 'Wall tiles alone',
    31: 'Another one',
    40: 'R-17',
    43: '',
  });
});

test('a photo that comes slowly still goes out with its form, which waits where that fails', async ({ app, page, server }) => {
  const submission = server.world.submissions.find(({ category }) => category === 'further_action_statuses')!;
  await app.startAtHome();
  await app.open('EformMainScreen');
  await page.getByText('#EF-7003').click();
  const slowly = (fails: boolean) =>
    page.evaluate((isBroken) => {
      HTMLCanvasElement.prototype.toBlob = function (done, type) {
        const photo = isBroken ? Promise.resolve(null) : fetch(this.toDataURL(type)).then((reply) => reply.blob());
        setTimeout(() => void photo.then(done), 1000);
      };
    }, fails);
  await slowly(true);
  await choosePicture(app, 'Approved Drawing:');
  await press(app, 'Submit');
  await reads(app, 'The photo could not be added.');
  await slowly(false);
  await choosePicture(app, 'Approved Drawing:');
  await submit(app);
  expect(submission.answers[22]).toMatch(/uploads/);
});

test('an amendment that the server refuses stays as it was entered, even of what is gone', async ({ app, page, server }) => {
  await app.startAtHome();
  await app.open('EformMainScreen');
  await page.getByText('#EF-7003').click();
  await page.getByLabel('Contractor Company:').fill('Another one');
  server.world.submissions = [];
  await page.getByRole('button', { name: 'Submit' }).click();
  await reads(app, 'The submission was not found.');
  await expect(page.getByLabel('Contractor Company:')).toHaveValue('Another one');
});

test('a new form shows in a list that was read to its end', async ({ app, page, server }) => {
  const { submissions } = server.world;
  for (let id = 7100; id < 7112; id++) submissions.push({ ...submissions[0]!, id });
  await app.startAtHome();
  await app.open('EformMainScreen');
  await page.getByText('#EF-7111').hover();
  await expect(async () => {
    await page.mouse.wheel(0, 5000);
    await expect(page.getByText('#EF-7001')).toBeVisible({ timeout: 500 });
  }).toPass();
  submissions.push({ ...submissions[0]!, id: 7200 });
  await page.getByRole('button', { name: 'Select Form' }).click();
  await page.getByTestId('page Select Form').getByRole('button', { name: 'Back' }).click();
  await page.mouse.wheel(0, -9000);
  await expect(page.getByText('#EF-7200')).toBeVisible();
  // It pushed others on to the next page, and none away.
  await page.getByPlaceholder('Search Form...').fill('EF-71');
  await expect(page.getByText('#EF-7100')).toHaveCount(1);
});

test('the list begins anew after a form was handed in, in whatever order its pages come', async ({ app, page, server }) => {
  const { submissions } = server.world;
  for (let id = 7100; id < 7125; id++) submissions.push({ ...submissions[0]!, id });
  await app.startAtHome();
  await app.open('EformMainScreen');
  await page.getByText('#EF-7124').hover();
  await expect(async () => {
    await page.mouse.wheel(0, 5000);
    await expect(page.getByText('#EF-7001')).toBeVisible({ timeout: 500 });
  }).toPass();
  await press(app, 'Select Form');
  submissions.push({ ...submissions[0]!, id: 7200 });
  server.faults.push({ path: '/owner/eForm/getSubmissionListV2', kind: 'slow', milliseconds: 1500 });
  await app.open('EformMainScreen', { refreshing: true });
  await expect(page.getByText('#EF-7200')).toBeVisible();
});

test('a form that was pulled anew holds, whatever was asked for before', async ({ app, page }) => {
  await app.startAtHome();
  await openForm(app, 'Access Card');
  await askForCard(app);
  await page.waitForLoadState('networkidle');
  await addQuestion(app);
  await app.pull(page.getByText('Damaged card'));
  await app.answer('YES');
  await page.getByLabel('Old Card No.:').fill('4711');
  await askForCard(app);
  await submit(app);
});
