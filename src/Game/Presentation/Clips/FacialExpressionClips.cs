namespace Game;

/// <summary>Gives the voice clips beside it an emotion. Its ease-in and ease-out are the blend times.</summary>
public sealed class TLChangeFacialExpression : Clip<TLChangeFacialExpressionBehaviour>
{
    public string _Emotion = "";
    public float _Intensity = 0.5f;

    public string Emotion => _Emotion;
    public float Intensity => _Intensity;
}

/// <summary>Does nothing: the track bakes its clips into the voice clips before the sequence plays.</summary>
public sealed class TLChangeFacialExpressionBehaviour : ClipBehaviour;
