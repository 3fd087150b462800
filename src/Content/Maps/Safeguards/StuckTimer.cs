namespace Content;

/// <summary>Limits a costly "is it stuck?" check to once a second, and fires when enough checks in a row say yes.</summary>
sealed class StuckTimer
{
    const float IntervalSeconds = 1;
    const int ChecksInARow = 8;

    float _nextCheckTime;
    int _stuckChecks;

    public bool IsCheckDue => Clock.Now >= _nextCheckTime;

    /// <summary>Records the result of a check. Returns true, and starts over, when the timer fires.</summary>
    public bool Report(bool isStuck)
    {
        _nextCheckTime = Clock.Now + IntervalSeconds;
        _stuckChecks = isStuck ? _stuckChecks + 1 : 0;
        if (_stuckChecks < ChecksInARow) return false;
        _stuckChecks = 0;
        return true;
    }
}
