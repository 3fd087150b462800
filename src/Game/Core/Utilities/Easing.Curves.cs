namespace Game;

public static partial class Easing
{
    public static float Linear(float start, float end, float value) => start + (end - start) * Shape(Type.Linear, value);
    public static float Spring(float start, float end, float value) => start + (end - start) * Shape(Type.Spring, value);
    public static float EaseInQuad(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInQuad, value);
    public static float EaseOutQuad(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutQuad, value);
    public static float EaseInOutQuad(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutQuad, value);
    public static float EaseInCubic(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInCubic, value);
    public static float EaseOutCubic(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutCubic, value);
    public static float EaseInOutCubic(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutCubic, value);
    public static float EaseInQuart(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInQuart, value);
    public static float EaseOutQuart(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutQuart, value);
    public static float EaseInOutQuart(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutQuart, value);
    public static float EaseInQuint(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInQuint, value);
    public static float EaseOutQuint(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutQuint, value);
    public static float EaseInOutQuint(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutQuint, value);
    public static float EaseInSine(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInSine, value);
    public static float EaseOutSine(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutSine, value);
    public static float EaseInOutSine(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutSine, value);
    public static float EaseInExpo(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInExpo, value);
    public static float EaseOutExpo(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutExpo, value);
    public static float EaseInOutExpo(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutExpo, value);
    public static float EaseInCirc(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInCirc, value);
    public static float EaseOutCirc(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutCirc, value);
    public static float EaseInOutCirc(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutCirc, value);
    public static float EaseInBounce(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInBounce, value);
    public static float EaseOutBounce(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutBounce, value);
    public static float EaseInOutBounce(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutBounce, value);
    public static float EaseInBack(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInBack, value);
    public static float EaseOutBack(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutBack, value);
    public static float EaseInOutBack(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInOutBack, value);
    public static float EaseInElastic(float start, float end, float value) => start + (end - start) * Shape(Type.EaseInElastic, value);
    public static float EaseOutElastic(float start, float end, float value) => start + (end - start) * Shape(Type.EaseOutElastic, value);
    public static float EaseInOutElastic(float start, float end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutElastic, value);

    public static Vector3 Linear(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.Linear, value);
    public static Vector3 Spring(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.Spring, value);
    public static Vector3 EaseInQuad(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInQuad, value);
    public static Vector3 EaseOutQuad(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutQuad, value);
    public static Vector3 EaseInOutQuad(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutQuad, value);
    public static Vector3 EaseInCubic(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInCubic, value);
    public static Vector3 EaseOutCubic(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutCubic, value);
    public static Vector3 EaseInOutCubic(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutCubic, value);
    public static Vector3 EaseInQuart(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInQuart, value);
    public static Vector3 EaseOutQuart(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutQuart, value);
    public static Vector3 EaseInOutQuart(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutQuart, value);
    public static Vector3 EaseInQuint(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInQuint, value);
    public static Vector3 EaseOutQuint(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutQuint, value);
    public static Vector3 EaseInOutQuint(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutQuint, value);
    public static Vector3 EaseInSine(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInSine, value);
    public static Vector3 EaseOutSine(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutSine, value);
    public static Vector3 EaseInOutSine(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutSine, value);
    public static Vector3 EaseInExpo(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInExpo, value);
    public static Vector3 EaseOutExpo(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutExpo, value);
    public static Vector3 EaseInOutExpo(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutExpo, value);
    public static Vector3 EaseInCirc(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInCirc, value);
    public static Vector3 EaseOutCirc(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutCirc, value);
    public static Vector3 EaseInOutCirc(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutCirc, value);
    public static Vector3 EaseInBounce(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInBounce, value);
    public static Vector3 EaseOutBounce(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseOutBounce, value);
    public static Vector3 EaseInOutBounce(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutBounce, value);
    public static Vector3 EaseInBack(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseInBack, value);
    public static Vector3 EaseOutBack(Vector3 start, Vector3 end, float value) => start + (end - start) * Shape(Type.EaseOutBack, value);
    public static Vector3 EaseInOutBack(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutBack, value);
    public static Vector3 EaseInElastic(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInElastic, value);
    public static Vector3 EaseOutElastic(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseOutElastic, value);
    public static Vector3 EaseInOutElastic(Vector3 start, Vector3 end, float value) =>
        start + (end - start) * Shape(Type.EaseInOutElastic, value);
}
