namespace Tests;

public sealed class Chapter2Map5Walkthrough() : BossWalkthrough(Chapter2Map5.Recipe);
