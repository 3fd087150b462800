namespace Content;

/// <summary>Tests a condition that is given as code.</summary>
sealed class Check(Func<bool> test) : TestAction
{
    protected override bool Test() => test();
}
