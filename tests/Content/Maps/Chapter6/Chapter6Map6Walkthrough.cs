namespace Tests;

public sealed class Chapter6Map6Walkthrough() : BossWalkthrough(Chapter6Map6.Recipe);
