namespace Game;

/// <summary>Rustles the partner's clothes for a player nearby, at the bone that has moved the most since the last frame.</summary>
sealed class PartnerClothesSound(Partner partner)
{
    const float ClothesSoundCoolTime = 0.3f;

    float _secondsSinceSound;

    public void Step()
    {
        if ((partner.CurrentSoundMask & Partner.SoundFunctions.Clothes) == 0 || !partner.IsPlayerWithin(partner._ClothesSoundDistance))
            return;

        _secondsSinceSound += Clock.Delta;
        if (FindFastestBone() is not { } bone || _secondsSinceSound < ClothesSoundCoolTime) return;
        if (partner._ClothesSoundId?.Get() is not { } sound) return;
        SoundManager.Instance.Play3D(sound, new Pose(bone.Position, partner.Transform.Rotation));
        _secondsSinceSound = 0;
    }

    /// <summary>Returns null if no bone is fast enough. Also records the bones' positions for the next frame.</summary>
    Transform? FindFastestBone()
    {
        Transform? fastest = null;
        var longestSquared = partner._ClothesSoundSpeedThreashold * partner._ClothesSoundSpeedThreashold;
        foreach (var bone in partner.CurrentModelBinding.ClothesSoundBones)
        {
            if (bone.DeltaPosition >= longestSquared)
            {
                fastest = bone.Bone;
                longestSquared = bone.DeltaPosition;
            }
            bone.UpdateStatus();
        }
        return fastest;
    }
}
