import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { endpoints } from '../endpoints';
import { startStandIn, type Brand } from '../frame';

const brands: Brand[] = ['tenvara', 'lumo'];

test.each(brands)(
  'every picture and file that the sample data of %s names exists, and plans fit their pictures',
  async (brand) => {
    const server = await startStandIn({ brand, endpoints });
    const token = server.world.signIn(server.world.user('owner'));
    const calls: [string, object][] = [
      ['/owner/project/listProject', {}],
      ['/owner/auth/user', {}],
      ['/configuration/module', {}],
      ['/clientAnnouncement', { project_id: 101 }],
      ['/banner', {}],
      ['/facility', {}],
      ['/owner/facilityV2/groupFacilityList', { project_id: 101 }],
      ['/owner/facilityV2/newFacilityList', { facility_group_id: 10101 }],
      ['/retail', {}],
      ['/rewards', {}],
      ['/owner/projectProgress/albumList', { project_id: 101 }],
      ['/owner/projectProgress/albumImageList', { project_id: 101, album_id: 1010 }],
      ['/owner/plan/getCommonArea', { project_id: 101 }],
      ...[1001, 1002, 1011].flatMap((drawing_plan_id): [string, object][] => [
        ['/owner/issue/getIssue', { drawing_plan_id }],
        ['/owner/plan/getLocationByUnit', { drawing_plan_id }],
        ['/owner/plan/getUnitInfo', { drawing_plan_id }],
      ]),
    ];
    let replies = '';
    for (const [path, data] of calls) {
      const reply = await fetch(`${server.origin}/api${path}?token=${token}`, { method: 'POST', body: JSON.stringify({ data }) });
      replies += await reply.text();
    }
    await server.close();
    const named = [...new Set(replies.match(/\/media\/[^"]+/g))];
    const file = (path: string) => join(__dirname, '..', path);
    expect(named.length).toBeGreaterThan(30);
    expect(named.filter((path) => !existsSync(file(path)))).toEqual([]);

    for (const { image, width, height, locations } of server.world.plans) {
      const picture = readFileSync(file(image));
      expect([picture.readUInt32BE(16), picture.readUInt32BE(20)]).toEqual([width, height]);
      const points = locations.flatMap((location) => location.points);
      expect(points.filter(({ x, y }) => x < 0 || y < 0 || x > width || y > height)).toEqual([]);
    }
  },
);
