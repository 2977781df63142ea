import { startServer } from './server';

const logins = [
  ['13800000001', '甲公司的创建人，也是乙、丙两家公司的普通成员（丙公司禁止登录）'],
  ['13800000002', '甲公司的普通员工，经常出差'],
  ['13800000003', '该员工所在部门的主管，负责审批'],
  ['13800000004', '下次登录后必须修改密码'],
  ['13800000005', '邮箱尚未激活'],
];

const port = Number(process.env['PORT'] ?? 8100);
try {
  const { url } = await startServer({ port, workshop: process.env['WORKSHOP'] === '1' });
  console.log(`澄帆商旅 is ready at ${url}\n`);
  console.log('Sample logins (password abc123, SMS code 123456):');
  for (const [mobile, who] of logins) console.log(`  ${mobile}  ${who}`);
} catch (error) {
  const busy = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(
    busy
      ? `Port ${port} is in use. Stop the program that uses it, or choose another port: PORT=8200 npm start`
      : `The server could not start: ${(error as Error).message}`,
  );
  process.exit(1);
}
