/*
 * Writes out two looping pieces as text and has a Band play them, one call for each instrument,
 * before Finish makes the Clip. Each melodic line here adds up to exactly the length of its piece,
 * and each drum pattern is one bar of 16 characters that repeats. Keep it so when editing: a short
 * line starts again too early and a long one runs past the end, while a pattern of another length
 * drifts against the bars. The calls share the Band's one Random, so reordering them changes the
 * small shifts in timing and loudness.
 */
namespace Vantrel.Game;

/// <summary>The two pieces that play on and on: a calm one for the pages, one that walks along for matches.</summary>
static class Music
{
    /// <summary>
    /// At 88 beats a minute, 24 bars last about 65 s, and each line must come to 192 eighths. A
    /// chord's length counts once for all its notes, so "F#3+A3+C#4+E4:3 A3+E4:5" fills one bar of
    /// 8. Bars 17 to 20 repeat bars 1 to 4 in all four melodic lines, so a change to the opening
    /// belongs in both places.
    /// </summary>
    public static Clip Pages() => new Band(88, bars: 24)
        .Play(Instruments.ElectricPiano, """
            F#3+A3+C#4+E4:3 A3+E4:5 | F#3+A3+B3+D4:3 A3+D4:5 | F#3+A3+B3+D4:3 B3+D4:5 | E3+A3+B3+D4:4 E3+A3+C#4:4
            F#3+A3+C#4+E4:3 A3+E4:5 | E3+A3+C#4+F#4:3 A3+C#4:5 | F#3+A3+B3+D4:3 B3+D4:5 | E3+A3+B3+D4:4 E3+A3+C#4:4
            F#3+A3+B3+D4:3 A3+D4:5 | E3+A3+C#4+F#4:3 A3+C#4:5 | F#3+A3+B3+D4:3 B3+D4:5 | F#3+A3+D4:3 A3+E4:5
            G3+B3+D4:3 B3+F#4:5 | A3+C#4+E4:3 C#4+E4:5 | A3+B3+D4+F#4:3 B3+D4:5 | A3+B3+D4+E4:4 A3+C#4+E4:4
            F#3+A3+C#4+E4:3 A3+E4:5 | F#3+A3+B3+D4:3 A3+D4:5 | F#3+A3+B3+D4:3 B3+D4:5 | E3+A3+B3+D4:4 E3+A3+C#4:4
            F#3+A3+B3+D4:3 A3+D4:5 | E3+A3+C#4+F#4:3 A3+C#4:5 | F#3+A3+B3+D4:3 B3+D4:5 | E3+A3+B3+D4:4 E3+A3+C#4:4
            """, 0.19, side: -0.15)
        .Play(Instruments.Bass, """
            D2:3 A2:5 | B2:3 F#2:5 | G2:3 D2:5 | A2:3 E2:5 | D2:3 A2:5 | F#2:3 C#3:5 | G2:3 D2:5 | A2:3 E2:5
            B2:3 F#2:5 | F#2:3 C#3:5 | G2:3 D2:5 | F#2:3 D2:5 | E2:3 B2:5 | F#2:3 C#3:5 | G2:3 D3:5 | A2:3 E2:5
            D2:3 A2:5 | B2:3 F#2:5 | G2:3 D2:5 | A2:3 E2:5 | B2:3 F#2:5 | F#2:3 C#3:5 | G2:3 D2:5 | A2:3 E2:5
            """, 0.38)
        .Play(Instruments.Pad, """
            D4+A4:8 | D4+A4:8 | D4+B4:8 | E4+A4:8 | D4+A4:8 | C#4+A4:8 | D4+B4:8 | E4+A4:8
            D4+B4:8 | C#4+A4:8 | D4+B4:8 | D4+A4:8 | E4+B4:8 | E4+C#5:8 | D4+B4:8 | E4+A4:8
            D4+A4:8 | D4+A4:8 | D4+B4:8 | E4+A4:8 | D4+B4:8 | C#4+A4:8 | D4+B4:8 | E4+A4:8
            """, 0.08, side: 0.1)
        .Play(Instruments.Bell, """
            -:2 F#5:2 E5 D5:3 | A4:4 - B4 D5 - | E5:3 D5 B4:4 | - B4 D5 E5:5
            -:2 A5:2 F#5 E5:3 | C#5:4 - E5 C#5 - | D5:3 B4 A4:2 B4:2 | A4:8
            F#5:3 E5 F#5:4 | - A5 F#5 E5 C#5:4 | D5:3 E5 F#5:2 B4:2 | A4:8
            G5:3 F#5 E5:2 B4:2 | C#5:3 E5 A5:4 | B5:3 A5 F#5:2 D5:2 | E5:8
            -:2 F#5:2 E5 D5:3 | A4:4 - B4 D5 - | E5:3 D5 B4:4 | - B4 D5 E5:5
            F#5:2 E5 D5 B4:4 | C#5:2 E5 A4:5 | B4:2 D5 F#5 E5:4 | E5:2 D5:2 C#5:2 A4:2
            """, 0.45, side: 0.2)
        .Beat(Drums.Kick(), "x.........o.....", 0.35)
        .Beat(Drums.Shaker(), "o.o.x.o.o.o.x.o.", 0.12, side: 0.4)
        .Finish(0.85);

    /// <summary>
    /// At 104 beats a minute, 32 bars last about 74 s, or 256 eighths for each line. The kick falls
    /// on sixteenths 0, 6 and 12, which are eighths 0, 3 and 6, just where the bass plays its
    /// 3+3+2; change one and the other no longer lands with it. The steel pan rests for bars 9 to
    /// 16 with "-:64", then returns over new chords, and its last eight bars bring back the first
    /// tune mostly an octave lower.
    /// </summary>
    public static Clip Match() => new Band(104, bars: 32)
        .Play(Instruments.Marimba, """
            D4 A4 F#4 A4 D5 A4 F#4 A4 | D4 A4 F#4 A4 D5 A4 E4 A4 | D4 B4 G4 B4 D5 B4 G4 B4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            D4 A4 F#4 A4 D5 A4 F#4 A4 | D4 A4 F#4 A4 D5 A4 E4 A4 | D4 B4 G4 B4 D5 B4 G4 B4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            D4 A4 F#4 A4 D5 A4 F#4 A4 | D4 A4 F#4 A4 D5 A4 E4 A4 | D4 B4 G4 B4 D5 B4 G4 B4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            D4 A4 F#4 A4 D5 A4 F#4 A4 | D4 A4 F#4 A4 D5 A4 E4 A4 | D4 B4 G4 B4 D5 B4 G4 B4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            D4 B4 F#4 B4 D5 B4 F#4 B4 | D4 B4 G4 B4 D5 B4 G4 B4 | D4 A4 F#4 A4 D5 A4 F#4 A4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            D4 B4 F#4 B4 D5 B4 F#4 B4 | D4 B4 G4 B4 D5 B4 G4 B4 | E4 B4 G4 B4 E5 B4 G4 B4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            D4 A4 F#4 A4 D5 A4 F#4 A4 | D4 A4 F#4 A4 D5 A4 E4 A4 | D4 B4 G4 B4 D5 B4 G4 B4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            D4 A4 F#4 A4 D5 A4 F#4 A4 | D4 A4 F#4 A4 D5 A4 E4 A4 | D4 B4 G4 B4 D5 B4 G4 B4 | E4 A4 C#4 A4 E5 A4 C#5 A4
            """, 0.28, side: -0.35)
        .Play(Instruments.Bass, """
            D2:3 D2:3 A2:2 | D2:3 D2:3 A2:2 | G2:3 G2:3 D2:2 | A2:3 A2:3 E2:2 | D2:3 D2:3 A2:2 | D2:3 D2:3 A2:2 | G2:3 G2:3 D2:2 | A2:3 A2:3 E2:2
            D2:3 D2:3 A2:2 | D2:3 D2:3 A2:2 | G2:3 G2:3 D2:2 | A2:3 A2:3 E2:2 | D2:3 D2:3 A2:2 | D2:3 D2:3 A2:2 | G2:3 G2:3 D2:2 | A2:3 A2:3 E2:2
            B2:3 B2:3 F#2:2 | G2:3 G2:3 D2:2 | D2:3 D2:3 A2:2 | A2:3 A2:3 E2:2 | B2:3 B2:3 F#2:2 | G2:3 G2:3 D2:2 | E2:3 E2:3 B2:2 | A2:3 A2:3 E2:2
            D2:3 D2:3 A2:2 | D2:3 D2:3 A2:2 | G2:3 G2:3 D2:2 | A2:3 A2:3 E2:2 | D2:3 D2:3 A2:2 | D2:3 D2:3 A2:2 | G2:3 G2:3 D2:2 | A2:3 A2:3 E2:2
            """, 0.33)
        .Play(Instruments.SteelPan, """
            F#5:3 D5:3 E5:2 | F#5:3 A5:3 -:2 | G5:3 D5:3 B4:2 | C#5:3 E5:3 -:2 | F#5:3 D5:3 E5:2 | F#5:3 A5:5 | B5:3 A5:3 G5:2 | E5:6 -:2
            -:64
            D5:3 B4:3 D5:2 | D5:3 E5:3 G5:2 | F#5:3 D5:3 A4:2 | C#5:6 -:2 | D5:3 B4:3 D5:2 | G5:3 F#5:3 D5:2 | E5:3 G5:3 B5:2 | A5:6 -:2
            F#4:3 D4:3 E4:2 | F#4:3 A4:3 -:2 | G4:3 D5:3 B4:2 | C#5:3 E5:3 -:2 | F#4:3 D4:3 E4:2 | F#4:3 A4:5 | B4:3 A4:3 G4:2 | E4:6 -:2
            """, 0.32, side: 0.25)
        .Beat(Drums.Kick(), "x.....x.....o...", 0.35)
        .Beat(Drums.Hand(), "....x..o....x.o.", 0.22, side: 0.15)
        .Beat(Drums.Shaker(), "xoooxoooxoooxooo", 0.12, side: -0.4)
        .Finish(0.85);
}
