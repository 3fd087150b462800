namespace Game;

/// <summary>How a mob gets about: it walks, drives, flies or stays put.</summary>
public interface IMobMove
{
    /// <summary>Prepares a new life of the mob.</summary>
    void Reset();
    void ProcessMobDeath();

    /// <summary>No move is requested.</summary>
    bool IsStopped();
    bool IsPlayingTurnAnimation();
    bool IsPlayingBackStepAnimation();
    bool IsThereBackStepSpace(out Vector3 movingPoint);

    /// <summary>Seconds for which the current move has made no progress.</summary>
    float GetStuckTime();

    /// <summary>The last move ended because the mob got as near to its goal as it can.</summary>
    bool IsOverrun();

    /// <summary>Starts or retargets a move. Returns false if this kind can't move.</summary>
    bool MoveTo(Vector3 targetPos);
    void TurnTo(Quaternion rotation);
    void PlayBackStep(Vector3 targetPos);

    /// <summary>Ends the move, optionally settling the mob onto the ground.</summary>
    void Stop(bool fitNavMesh);
    void Update();
    void LateUpdate();
    void ChangeBerserker();
    void LookAround(Action callbackOnFinished);

    /// <summary>Suppresses the turn on the spot that a new move may start with.</summary>
    void SetSkipTurnOnMoveStart(bool skip);
}
