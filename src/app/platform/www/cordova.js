// Stands in for the phone shell's own script, which takes this file's place on the phone.
