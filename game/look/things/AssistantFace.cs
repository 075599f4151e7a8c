namespace Vantrel.Look;

/// <summary>How a mood shows in the assistant's face.</summary>
/// <param name="Mouth">The mood that decides the shape of the mouth.</param>
/// <param name="Tilt">How far the head is tilted, in degrees.</param>
/// <param name="Lid">How far the eyes are open. 1 is normal, and 0 is a smile with closed eyes.</param>
/// <param name="Cheek">How far a smile pushes the lower lids up.</param>
/// <param name="Gaze">How far the pupils are from the middle of the eyes.</param>
/// <param name="BrowLift">How far the eyebrows are raised.</param>
/// <param name="BrowWorry">How far the inner ends of the eyebrows are raised.</param>
/// <param name="BrowDoubt">How much higher one eyebrow is than the other.</param>
sealed record AssistantFace(
    Mood Mouth,
    float Tilt,
    float Lid,
    float Cheek,
    SKPoint Gaze,
    float BrowLift,
    float BrowWorry,
    float BrowDoubt = 0
)
{
    static readonly AssistantFace[] faces =
    [
        new(Mood.Normal, 2, 1, 1, default, 0, 0),
        new(Mood.Happy, 4, 0, 0, default, 5, 1),
        new(Mood.Sad, -6, .74f, 0, new(-1, 3), 0, 7),
        new(Mood.Cheering, -3, 1.14f, 2, new(0, -1), 8, 0),
        new(Mood.Thinking, 6, .92f, 0, new(5, -4.5f), 3, 0, 6),
        new(Mood.Surprised, -4, 1.24f, 0, default, 12, 2),
        new(Mood.Pointing, 5, 1.02f, 2, new(-4.5f, 0), 4, 0, 3),
    ];

    public static AssistantFace Of(Mood mood) => faces[(int)mood];

    // the shapes of the right eye, which depend on how far it is open; the left eye mirrors them
    readonly float top = -17 * Lid;
    readonly float low = 15 - Cheek * 1.6f;

    public string White =>
        white ??=
            $"M-15 5 C-13 {top} 9 {top - 4} 17 -2 C16 {low - 3} 4 {low + 1} -4 {low - 2} C-10 {low - 4} -13 8 -15 5 Z";
    public string Lash =>
        lash ??= $"M-16 6 C-14 {top - 2} 8 {top - 8} 18 -5 L23 -8 C22 -3 20 0 17 1 C9 {top + 1} -10 {top + 3} -16 6 Z";
    public string Fold =>
        fold ??=
            $"M-12 {top + 1} C-6 {top - 7} 8 {top - 8} 17 {top + 3} M15 {low - 9} C11 {low - 3} 4 {low - 1} -3 {low - 2}";

    string? white,
        lash,
        fold;
}
