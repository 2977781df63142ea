/** Outside suppliers accept any user name with the password of the sample people. */
export const isSupplierLogin = (userName: string, password: string): boolean => !!userName && password === 'abc123';
