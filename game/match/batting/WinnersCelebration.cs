namespace Vantrel.Game;

/// <summary>
/// Animates the winners on the pitch: the hero with the cup in the middle, team-mates jumping around him, and fireworks
/// above.
/// </summary>
public sealed class WinnersCelebration
{
    static readonly SKPoint[] places =
    [
        new(-1.02f, 3.3f),
        new(1.06f, 3.2f),
        new(-2f, 4.7f),
        new(2f, 4.8f),
        new(-.62f, 5.4f),
        new(.72f, 5.6f),
    ];

    const float Infield = 30;
    const int Fireworks = 12;

    readonly PitchView stage;
    readonly PitchPerson[] team;
    readonly Action<string> play;
    float time;

    /// <param name="cup">The code of the trophy that the hero holds up, such as "div" for a division's cup.</param>
    /// <param name="play">Plays a sound, given by its name.</param>
    public WinnersCelebration(PitchView stage, PitchPerson hero, Shirt shirt, string cup, Action<string> play)
    {
        this.stage = stage;
        this.play = play;
        // hide everybody else near the pitch
        foreach (var person in stage.Persons)
            person.Active = person == hero || person.Spot.Y > Infield;
        hero.Spot = new(0, 2.1f);
        hero.PlayDirection = 180;
        hero.Posture = Posture.HoldUp;
        hero.TrophyCode = cup;
        hero.Outfit = hero.Outfit with { Head = Headgear.Hair, Face = Expression.Happy };
        team =
        [
            .. places.Select(
                (place, i) =>
                    stage.Add(
                        shirt.Appearance(i),
                        new(i % 3 == 1 ? Headgear.Hair : Headgear.Cap, Face: Expression.Happy),
                        place,
                        180
                    )
            ),
        ];
        stage.MoveViewTo(new(PitchProjection.PictureWidth / 2, 890), .79f, 2.2f);
        stage.AnimateDecoration(AnimateTeam);
        stage.Run(LaunchFireworks);
    }

    void AnimateTeam(float seconds)
    {
        time += seconds;
        for (int i = 0; i < team.Length; i++)
            team[i].Posture = (Posture.Triumph with { Bat = default }).LerpTo(
                Posture.Joy,
                MathF.Abs(MathF.Sin(time * 5.5f + i * 1.9f))
            );
    }

    async Task LaunchFireworks()
    {
        var random = new Random(4);
        play(Sounds.Victory);
        for (int i = 0; i < Fireworks; i++)
        {
            stage.LaunchFirework(new(190 + random.NextSingle() * 700, 110 + random.NextSingle() * 190));
            stage.Crowd.Cheer(new(random.Next((int)PitchProjection.PictureWidth), 700), .8f, 2);
            play(Sounds.Firework);
            await stage.Screen!.Time.Seconds(.45 + random.NextDouble() * .5);
        }
    }
}
