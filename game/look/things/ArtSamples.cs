namespace Vantrel.Look;

/// <summary>
/// Samples of everything that the game draws, in all variants, for the gallery and for tests. Each fits in a square.
/// </summary>
public static class ArtSamples
{
    public delegate void Sample(SKCanvas canvas, SKRect area, int look);

    static readonly Shirt kit = new(ShirtPattern.Chevron, Rgb.Of(0x2F62E8), Palette.Lime);
    static readonly PlayerAppearance blue = kit.Appearance();

    static readonly Action<SKCanvas, float, float, float>[] coins =
    [
        Coins.DrawMoney,
        Coins.DrawGlintcoin,
        Coins.DrawReputation,
    ];
    static readonly string[] countries = [.. Flag.Countries, "Atlantis"];
    static readonly string[] lands = [.. Landscape.Countries, "Atlantis"];
    static readonly Metal[] medals = [Metal.Gold, Metal.Silver, Metal.Bronze];
    static readonly string[] skills = ["RHB", "SEAM", "FIELD", "LHB", "SPIN", "WKT"];
    static readonly string[] trophies =
    [
        "div_3_1",
        "div_2_2",
        "div_7_3",
        "challenger_cup",
        "challenger_runnerup",
        "champions_cup_gold",
        "champions_cup_32",
        "independence_cup",
        "world_cup",
        "intercontinental_cup",
        "alliance_world_cup",
        "u20",
        "idcc",
        "rookie_cup",
        "rising_cup",
        "masters_cup",
        "legends_cup",
        "coach_cup",
        "shirt_cup",
        "medal_2",
    ];

    static void DrawAthlete(SKCanvas canvas, SKRect r, Posture posture, float turn, bool pads = true) =>
        Athlete.Draw(
            canvas,
            r.MidX,
            r.Bottom,
            r.Height * .8f,
            blue,
            posture,
            new(pads ? Headgear.Helmet : Headgear.Hair, pads ? Guards.Batting : Guards.None, "18", "Mehra"),
            turn
        );

    public static readonly IReadOnlyDictionary<string, (int Looks, Sample Draw)> All = new Dictionary<
        string,
        (int, Sample)
    >
    {
        ["Crest"] = (Crest.Count, (canvas, r, look) => Crest.Draw(canvas, r.MidX, r.MidY, r.Width, look)),
        ["Shirt"] = (16, (canvas, r, look) =>
            Shirts.Draw(canvas, r.MidX, r.MidY, r.Width, kit with { Pattern = (ShirtPattern)look }, $"{look * 7 + 3}")
        ),
        ["ClubShirt"] = (Shirts.All.Length, (canvas, r, look) =>
            Shirts.Draw(canvas, r.MidX, r.MidY, r.Width, Shirts.All[look], $"{look + 7}")
        ),
        ["Pennant"] = (Pennant.Count, (canvas, r, look) => Pennant.Draw(canvas, r.MidX, r.MidY, r.Width, look)),
        ["Flag"] = (countries.Length, (canvas, r, look) =>
            Flag.Draw(canvas, r.Left, r.Top + r.Height / 6, r.Width, countries[look])
        ),
        ["Land"] = (lands.Length, (canvas, r, look) =>
            Landscape.Of(lands[look]).DrawView(canvas, r, r.Height * .66f, r.Width / 260)
        ),
        ["Island"] = (lands.Length, (canvas, r, look) =>
            Landscape.Of(lands[look]).DrawIsland(canvas, r.MidX, r.Bottom - r.Height * .3f, r.Width / 400)
        ),
        ["Coin"] = (coins.Length, (canvas, r, look) => coins[look](canvas, r.MidX, r.MidY, r.Width)),
        ["ScoutPoints"] = (3, (canvas, r, look) => Coins.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Width, look + 1)),
        ["ScoutJersey"] = (3, (canvas, r, look) => Shirts.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Width, look + 1)),
        ["Trophy"] = (trophies.Length + 1, (canvas, r, look) =>
            Trophy.Draw(canvas, r.MidX, r.MidY, r.Width, trophies[look % trophies.Length], won: look < trophies.Length)
        ),
        ["Medal"] = (3, (canvas, r, look) =>
            Trophy.DrawMedal(canvas, r.MidX, r.MidY, r.Width, medals[look], $"{look + 1}")
        ),
        ["RewardKit"] = (10, (canvas, r, look) =>
            RewardKit.Draw(canvas, r.MidX, r.MidY, r.Width, (KitTier)(look / 2), look % 2)
        ),
        ["AchievementBadge"] = (AchievementBadge.Kinds.Count, (canvas, r, look) =>
            AchievementBadge.Draw(canvas, r.MidX, r.MidY, r.Width, AchievementBadge.Kinds.ElementAt(look), look % 5 + 1)
        ),
        ["PowerUp"] = (2, (canvas, r, look) => PowerUp.Draw(canvas, r.MidX, r.MidY, r.Width, look)),
        ["CoachCard"] = (CoachCard.LevelCount, (canvas, r, look) =>
            CoachCard.Draw(canvas, r.MidX, r.MidY, r.Height, look, skills[look])
        ),
        ["GlintcoinHeap"] = (GlintcoinHeap.SizeCount, (canvas, r, look) =>
            GlintcoinHeap.Draw(canvas, r.MidX, r.Bottom, r.Width, look)
        ),
        ["MemberCard"] = (1, (canvas, r, look) =>
            MemberCard.Draw(canvas, r.MidX, r.MidY, r.Width, "Niamh", "Harbour Hawks")
        ),
        ["PracticeBanknote"] = (1, (canvas, r, look) => PracticeBanknote.Draw(canvas, r.MidX, r.MidY, r.Width)),
        ["LevelBadge"] = (LevelBadge.RankCount, (canvas, r, look) =>
            LevelBadge.Draw(canvas, r.MidX, r.MidY, r.Width, look + 1, $"{look * 9 + 3}")
        ),
        ["PointingHand"] = (8, (canvas, r, look) =>
            PointingHand.Draw(canvas, r.MidX, r.MidY, r.Width / 2, (Direction)look)
        ),
        ["Assistant"] = (7, (canvas, r, look) => AssistantPicture.DrawBust(canvas, r.Left, r.Top, r.Width, (Mood)look)),
        ["Portrait"] = (Portrait.Count, (canvas, r, look) => Portrait.Draw(canvas, r.MidX, r.MidY, r.Width, look, kit)),
        ["PortraitOfMan"] = (24, (canvas, r, look) =>
            Portrait.Draw(canvas, r.MidX, r.MidY, r.Width, Person.Man(look), look, kit)
        ),
        ["PortraitOfWoman"] = (24, (canvas, r, look) =>
            Portrait.Draw(canvas, r.MidX, r.MidY, r.Width, Person.Woman(look), look, kit)
        ),
        ["Pose"] = (Pose.All.Count, (canvas, r, look) =>
            Athlete.Draw(
                canvas,
                r.MidX,
                r.Bottom,
                r.Height * .8f,
                kit.Appearance(look),
                Pose.All.Values.ElementAt(look)
            )
        ),
        ["Player"] = (24, (canvas, r, look) =>
            Athlete.Draw(
                canvas,
                r.MidX,
                r.Bottom,
                r.Height * .9f,
                kit.Appearance(look),
                Pose.ArmsCrossed with
                {
                    Outfit = new(look % 2 == 0 ? Headgear.Hair : Headgear.Cap),
                }
            )
        ),
        ["Lifter"] = (4, (canvas, r, look) =>
            Lifter.Draw(canvas, r.MidX, r.Bottom, r.Height * .8f, blue, look / 3f, look * 4)
        ),
        ["TrainingPicture"] = (9, (canvas, r, look) => TrainingPicture.Draw(canvas, r, (Exercise)look, blue)),
        ["TrainingGround"] = (2, (canvas, r, look) =>
            (look == 0 ? (Action<SKCanvas, SKRect>)TrainingGround.DrawNets : TrainingGround.DrawGym)(canvas, r)
        ),
        ["FigureOfFielder"] = (8, (canvas, r, look) =>
            GroundFigures.DrawFielder(canvas, r.MidX, r.Bottom, r.Width, blue, look * 45)
        ),
        ["FigureRunning"] = (8, (canvas, r, look) =>
            GroundFigures.DrawFielder(canvas, r.MidX, r.Bottom, r.Width, blue, 90, look / 8f)
        ),
        ["FigureOfBowler"] = (6, (canvas, r, look) =>
            GroundFigures.DrawBowler(canvas, r.MidX, r.Bottom, r.Width, blue, 0, look / 6f, look / 5f, ball: look < 4)
        ),
        ["FigureOfBatsman"] = (9, (canvas, r, look) =>
            GroundFigures.DrawBatsman(
                canvas,
                r.MidX,
                r.Bottom,
                r.Width,
                blue,
                look < 7 ? 180 : 0,
                look is 6 or 8 ? .3f : null,
                look > 0 ? (look - 1) / 4f : null
            )
        ),
        ["FigureOfKeeper"] = (2, (canvas, r, look) =>
            GroundFigures.DrawKeeper(canvas, r.MidX, r.Bottom, r.Width, blue, 180, look == 1 ? .3f : null)
        ),
        ["FigureOfUmpire"] = (2, (canvas, r, look) =>
            GroundFigures.DrawUmpire(canvas, r.MidX, r.Bottom, r.Width, 180, look == 1 ? .3f : null)
        ),
        ["AthleteToRight"] = (12, (canvas, r, look) =>
            DrawAthlete(canvas, r, Posture.Interpolate(Posture.DriveToRight, look / 11f), 0)
        ),
        ["AthleteToLeft"] = (12, (canvas, r, look) =>
            DrawAthlete(canvas, r, Posture.Interpolate(Posture.PullToLeft, look / 11f), 0)
        ),
        ["AthleteBowling"] = (12, (canvas, r, look) =>
            DrawAthlete(canvas, r, Posture.Interpolate(Posture.Bowling, look / 11f), 180, pads: false)
        ),
        ["AthleteRunning"] = (16, (canvas, r, look) =>
            DrawAthlete(canvas, r, Posture.Run(look / 8f, bat: look < 8), look % 8 < 4 ? 0 : 180, pads: look < 8)
        ),
        ["AthleteCheering"] = (3, (canvas, r, look) => DrawAthlete(
                canvas,
                r,
                look switch
                {
                    0 => Posture.Triumph,
                    1 => Posture.Joy,
                    _ => Posture.BatOverShoulder,
                },
                180,
                pads: look != 1
            )),
        ["Confetti"] = (20, (canvas, r, look) =>
            Confetti.Draw(canvas, r.MidX, r.MidY, r.Width * .6f, look, look * .13f)
        ),
        ["Bat"] = (1, (canvas, r, look) =>
            Equipment.DrawBat(canvas, r.Left + r.Width * .2f, r.Top + r.Height * .2f, r.Height * .8f, 45)
        ),
        ["Ball"] = (2, (canvas, r, look) => Equipment.DrawBall(canvas, r.MidX, r.MidY, r.Width, white: look == 1)),
        ["Stumps"] = (3, (canvas, r, look) =>
            Equipment.DrawStumps(canvas, r.MidX, r.Bottom, r.Height * .8f, look / 2f)
        ),
        ["ClubGround"] = (6, (canvas, r, look) =>
            ClubGround.Draw(
                canvas,
                r,
                new[] { 100, 500, 1_500, 5_000, 15_000, 60_000 }[look],
                (PitchKind)(look % 4 + 1),
                building: look == 1
            )
        ),
        ["PitchStrip"] = (4, (canvas, r, look) =>
            PitchStrip.Draw(canvas, r.MidX, r.MidY, r.Height, (PitchKind)(look + 1))
        ),
        ["MoneyPile"] = (3, (canvas, r, look) =>
            MoneyPile.Draw(
                canvas,
                r.MidX,
                r.Bottom - r.Height * .12f,
                r.Width,
                new[] { 20_000, 2_000_000, 500_000_000 }[look]
            )
        ),
        ["Youngster"] = (12, (canvas, r, look) =>
        {
            if (look < 3)
                Youngster.Draw(canvas, r.MidX, r.Bottom, r.Height * .8f, look + 1);
            else
                Youngster.DrawWalking(
                    canvas,
                    r.MidX,
                    r.Bottom,
                    r.Height * .9f,
                    look % 3 + 1,
                    (look - 3) / 8f,
                    (look - 2) / 9f,
                    blue.Skin
                );
        }),
        ["Tunnel"] = (2, (canvas, r, look) =>
        {
            using var _ = canvas.Transform(r.Left, r.Top, r.Width / 720);
            using var inside = canvas.ClipTo("M0 0 H720 V720 H0 Z");
            Tunnel.Draw(canvas, look, Palette.Cyan);
        }),
        ["TraitPicture"] = (TraitPicture.Types.Count, (canvas, r, look) =>
            TraitPicture.Draw(canvas, r, TraitPicture.Types.ElementAt(look), look < 8, blue)
        ),
        ["Arena"] = (2, (canvas, r, look) => Arena.Draw(canvas, r, floodlit: look == 1)),
    };
}
