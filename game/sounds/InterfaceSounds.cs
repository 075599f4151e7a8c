namespace Vantrel.Game;

/// <summary>Small answers to the manager's own hand: short, round and quiet.</summary>
static class InterfaceSounds
{
    public static Clip Click() => Tap("D6", 0.13, 0.006).Finish(0.25);

    public static Clip Back() => Tap("A5", 0.13, 0.007).Finish(0.21);

    public static Clip CountdownTick() => Tap("F#5", 0.2, 0.014).InRoom(0.3, 0.05).Finish(0.22);

    public static Clip WheelTick() => new Mixdown(0.08)
        .Add(Wave.Struck(0.08, 430, new(1, 1, 0.006), new(2.7, 0.5, 0.004), new(4.9, 0.25, 0.002)).LowPass(4000))
        .Finish(0.23);

    public static Clip Error() => new Mixdown(0.5)
        .Add(Instruments.Marimba(Notes.Hz("F#4"), 0.4), gain: 0.8)
        .Add(Instruments.Marimba(Notes.Hz("D4"), 0.4), at: 0.1)
        .Finish(0.13);

    /// <summary>Asks for attention: a decision, a new innings.</summary>
    public static Clip Chime() => new Mixdown(1.6)
        .Add(Instruments.Bell(Notes.Hz("A4"), 1.2))
        .Add(Instruments.Bell(Notes.Hz("D5"), 1.2), at: 0.18)
        .InRoom(1.2, 0.15)
        .Finish(0.13);

    // a fingertip on wood: the note, its lower neighbour for body, and a breath of contact
    static Mixdown Tap(string note, double seconds, double halfLife) => new Mixdown(seconds)
        .Add(Wave.Struck(seconds, Notes.Hz(note), new(1, 0.6, halfLife), new(0.5, 1, halfLife * 1.5), new(2.76, 0.12, halfLife / 3)).Fade(0.002, 0.03))
        .Add(Wave.Noise(0.006, seed: 1).LowPass(3000).Fade(0.002, 0.004), gain: 0.3);
}
