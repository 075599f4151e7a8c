namespace Vantrel.Stage;

/// <summary>How a movement goes from 0 to 1.</summary>
public static class Ease
{
    public static float Linear(float t) => t;
    public static float In(float t) => t * t * t;
    public static float Out(float t) => 1 - MathF.Pow(1 - t, 3);
    public static float InOut(float t) => t < .5f ? 4 * t * t * t : 1 - MathF.Pow(-2 * t + 2, 3) / 2;

    /// <summary>Goes a little too far, and back.</summary>
    public static float Back(float t)
    {
        const float swing = 1.4f;
        t -= 1;
        return t * t * ((swing + 1) * t + swing) + 1;
    }

    public static float Bounce(float t)
    {
        const float height = 7.5625f, length = 2.75f;
        if (t < 1 / length) return height * t * t;
        if (t < 2 / length) return height * (t -= 1.5f / length) * t + .75f;
        if (t < 2.5 / length) return height * (t -= 2.25f / length) * t + .9375f;
        return height * (t -= 2.625f / length) * t + .984375f;
    }

    /// <summary>A curve of one's own, given by its values at equal steps.</summary>
    public static Func<float, float> Through(params float[] values) => t =>
    {
        float at = Math.Clamp(t, 0, 1) * (values.Length - 1);
        int step = Math.Min((int)at, values.Length - 2);
        return values[step] + (values[step + 1] - values[step]) * (at - step);
    };
}
