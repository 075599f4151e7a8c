namespace Vantrel.Look;

/// <summary>How a mood shows in the assistant's face.</summary>
/// <param name="Mood">The mood, which also decides the shape of the mouth.</param>
/// <param name="Tilt">How far the head is tilted, in degrees.</param>
/// <param name="Lid">How far the eyes are open. 1 is normal, and 0 is a smile with closed eyes.</param>
/// <param name="Cheek">How far a smile pushes the lower lids up.</param>
/// <param name="Gaze">How far the pupils are from the middle of the eyes.</param>
/// <param name="BrowLift">How far the eyebrows are raised.</param>
/// <param name="BrowWorry">How far the inner ends of the eyebrows are raised.</param>
/// <param name="BrowDoubt">How much higher one eyebrow is than the other.</param>
sealed record AssistantFace(
    Mood Mood,
    float Tilt,
    float Lid = 1,
    float Cheek = 0,
    SKPoint Gaze = default,
    float BrowLift = 0,
    float BrowWorry = 0,
    float BrowDoubt = 0
)
{
    static readonly AssistantFace[] faces =
    [
        new(Mood.Normal, Tilt: 2, Cheek: 1),
        new(Mood.Happy, Tilt: 4, Lid: 0, BrowLift: 5, BrowWorry: 1),
        new(Mood.Sad, Tilt: -6, Lid: .74f, Gaze: new(-1, 3), BrowWorry: 7),
        new(Mood.Cheering, Tilt: -3, Lid: 1.14f, Cheek: 2, Gaze: new(0, -1), BrowLift: 8),
        new(Mood.Thinking, Tilt: 6, Lid: .92f, Gaze: new(5, -4.5f), BrowLift: 3, BrowDoubt: 6),
        new(Mood.Surprised, Tilt: -4, Lid: 1.24f, BrowLift: 12, BrowWorry: 2),
        new(Mood.Pointing, Tilt: 5, Lid: 1.02f, Cheek: 2, Gaze: new(-4.5f, 0), BrowLift: 4, BrowDoubt: 3),
    ];

    public static AssistantFace GetFor(Mood mood) => faces[(int)mood];

    // the shapes of the right eye, which depend on how far it is open; the left eye mirrors them
    readonly float top = -17 * Lid;
    readonly float low = 15 - Cheek * 1.6f;

    public string White =>
        field ??=
            $"M-15 5 C-13 {top} 9 {top - 4} 17 -2 C16 {low - 3} 4 {low + 1} -4 {low - 2} C-10 {low - 4} -13 8 -15 5 Z";
    public string Lash =>
        field ??= $"M-16 6 C-14 {top - 2} 8 {top - 8} 18 -5 L23 -8 C22 -3 20 0 17 1 C9 {top + 1} -10 {top + 3} -16 6 Z";
    public string Fold =>
        field ??=
            $"M-12 {top + 1} C-6 {top - 7} 8 {top - 8} 17 {top + 3} M15 {low - 9} C11 {low - 3} 4 {low - 1} -3 {low - 2}";
}
