namespace Vantrel.Game;

/// <summary>
/// Animates the winners on the pitch: the hero with the cup in the middle, team-mates jumping around him, and fireworks
/// above.
/// </summary>
public sealed class WinnersCelebration
{
    static readonly SKPoint[] teammateSpots =
    [
        new(-1.02f, 3.3f),
        new(1.06f, 3.2f),
        new(-2f, 4.7f),
        new(2f, 4.8f),
        new(-.62f, 5.4f),
        new(.72f, 5.6f),
    ];

    /// <summary>People who are closer than this are hidden, to leave room for the winners.</summary>
    const float InfieldDistance = 30;
    const int FireworkCount = 12;

    readonly PitchView stage;
    readonly PitchPerson[] teammates;
    readonly Action<string> playSound;
    float time;

    /// <param name="cup">The code of the trophy that the hero holds up, such as "div" for a division's cup.</param>
    /// <param name="playSound">Plays a sound, given by its name.</param>
    public WinnersCelebration(PitchView stage, PitchPerson hero, Shirt shirt, string cup, Action<string> playSound)
    {
        this.stage = stage;
        this.playSound = playSound;
        // hide the people near the winners, to leave room for them
        foreach (var person in stage.Persons)
            person.Active = person == hero || person.Spot.Y > InfieldDistance;
        PlaceHero(hero, cup);
        teammates =
        [
            .. teammateSpots.Select((spot, i) => AddTeammate(shirt.CreateAppearance(i), spot, wearsCap: i % 3 != 1)),
        ];
        stage.MoveViewTo(new(PitchProjection.PictureWidth / 2, 890), zoom: .79f, rate: 2.2f);
        stage.AnimateDecoration(AnimateTeam);
        stage.Run(LaunchFireworks);
    }

    /// <summary>Places the hero in front of the others, where he holds up the cup.</summary>
    static void PlaceHero(PitchPerson hero, string cup)
    {
        hero.Spot = new(0, 2.1f);
        hero.PlayDirection = 180;
        hero.Posture = Posture.HoldUp;
        hero.TrophyCode = cup;
        hero.Outfit = hero.Outfit with { Head = Headgear.Hair, Face = Expression.Happy };
    }

    PitchPerson AddTeammate(PlayerAppearance appearance, SKPoint spot, bool wearsCap)
    {
        var outfit = new Outfit(wearsCap ? Headgear.Cap : Headgear.Hair, Face: Expression.Happy);
        return stage.Add(appearance, outfit, spot, 180);
    }

    void AnimateTeam(float seconds)
    {
        time += seconds;
        var standing = Posture.Triumph with { BatDirection = default };
        for (int i = 0; i < teammates.Length; i++)
        {
            float joy = MathF.Abs(MathF.Sin(time * 5.5f + i * 1.9f));
            teammates[i].Posture = standing.LerpTo(Posture.Joy, joy);
        }
    }

    async Task LaunchFireworks()
    {
        // where fireworks burst in the picture
        var sky = SKRect.Create(190, 110, 700, 190);
        var random = new Random(4);
        playSound(Sounds.Victory);
        stage.Crowd.Cheer(near: new(PitchProjection.PictureWidth / 2, 700), share: 1, seconds: 10);
        for (int i = 0; i < FireworkCount; i++)
        {
            stage.LaunchFirework(
                new(sky.Left + random.NextSingle() * sky.Width, sky.Top + random.NextSingle() * sky.Height)
            );
            playSound(Sounds.Firework);
            await stage.Screen!.Time.Seconds(.45 + random.NextDouble() * .5);
        }
    }
}
