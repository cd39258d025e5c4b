import { day } from './dates';

/** The challenges of the second brand, and the key of their voucher codes. */

export const rewardCodeKey = Buffer.from('a key for sample vouchers alone.').toString('base64');

const claim = { task_name: 'Claim your reward', task_description: 'Your voucher appears here', reward_type: 'claim' };

const reward = {
  for_member: 0,
  popup: '0',
  tnc_path: '/media/rewards/terms.html',
  reward_detail: '<p>One reward for each household. It is yours until the end of the year.</p>',
  how_to_claim: {
    1: '<p>Visit the café in the lobby.</p>',
    2: '<p>Show your voucher at the counter.</p>',
    3: '<p>Enjoy it!</p>',
  },
};

export const rewards = [
  {
    ...reward,
    id: 1,
    title: 'Welcome Home Challenge: free coffee for two',
    description: 'Three small steps around your new home, and the first coffee is on us.',
    cover: '/media/rewards/coffee.jpg',
    start_date: day(-6),
    end_date: day(40),
    reward_item: 'Free coffee for two',
    code: 'COFFEE-4217',
    reward_task: [
      {
        id: 1,
        task_name: 'Scan the code',
        task_description: 'Find the poster in the lobby',
        reward_type: 'code',
        task_url: 'WELCOME-HOME',
        task_score: 0,
      },
      {
        id: 2,
        task_name: 'Tell us how you live',
        task_description: 'A survey of one minute',
        reward_type: 'survey_url',
        task_url: '/media/rewards/survey.html',
        task_score: 0,
      },
      {
        id: 3,
        task_name: 'Save the orbit',
        task_description: 'Reach 100 points in our game',
        reward_type: 'embedded_game',
        task_url: 'orbit_scramblers',
        task_score: 100,
      },
      { ...claim, id: 4, task_url: 'qr', task_score: 0 },
    ],
  },
  {
    ...reward,
    id: 2,
    title: 'Catch the stars and win a house plant',
    description: 'Play the game and beat the score.',
    cover: '/media/rewards/plant.jpg',
    start_date: day(-20),
    end_date: day(12),
    for_member: 1,
    reward_item: 'A house plant',
    code: 'PLANT-0032',
    reward_task: [
      {
        id: 1,
        task_name: 'Catch the stars',
        task_description: 'Three stars are enough',
        reward_type: 'web_game',
        task_url: '/media/rewards/game.html',
        task_score: 3,
      },
      { ...claim, id: 2, task_url: 'code', task_score: 0 },
    ],
  },
];
