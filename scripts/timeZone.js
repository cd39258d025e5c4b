// The app's users live in this time zone, and so do all tests: a day that is taken by UTC is another one there.
process.env.TZ = 'Asia/Kuala_Lumpur';
