/** Outside suppliers know their customers by any user name; the password is that of the sample logins. */
export const isSupplierLogin = (userName: string, password: string): boolean => !!userName && password === 'abc123';
