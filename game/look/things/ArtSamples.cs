/*
 * Builds a read-only table that pairs a name with a number of variants and a callback that draws
 * one of them. A caller looks up a name, picks a variant below the count and passes a canvas and
 * an area. The callback turns the variant into arguments for a picture class and places the result
 * by the area's edges, centre and size. Short cases are lambdas in the table; longer ones go to
 * the private methods below it, several of which meet in DrawAthlete. The fields before the table
 * hold the sample values that the callbacks pick from.
 */
namespace Vantrel.Look;

/// <summary>
/// Samples of everything that the game draws, in all variants, for the gallery and for tests. Each fits in a square.
/// </summary>
public static class ArtSamples
{
    /// <summary>
    /// The variant must run from 0 to the entry's VariantCount - 1. Nothing in this class checks
    /// it: entries that index an array or use ElementAt throw outside their range, while a cast to
    /// an enum accepts any number.
    /// </summary>
    public delegate void Sample(SKCanvas canvas, SKRect area, int variant);

    static readonly Shirt shirt = new(ShirtPattern.Chevron, Rgb.Of(0x2F62E8), Palette.Lime);
    /// <summary>
    /// Static fields are initialised from top to bottom, so this must stay below the shirt that it
    /// reads.
    /// </summary>
    static readonly PlayerAppearance player = shirt.CreateAppearance();

    /// <summary>
    /// The three methods share one signature, canvas, x, y and size, so the variant can simply
    /// index them.
    /// </summary>
    static readonly Action<SKCanvas, float, float, float>[] coins =
    [
        Coins.DrawMoney,
        Coins.DrawGlintcoin,
        Coins.DrawReputation,
    ];
    static readonly string[] flags = [.. Flag.Countries, "Atlantis"];
    static readonly string[] landscapes = [.. Landscape.Countries, "Atlantis"];
    /// <summary>
    /// The order matters: the Medal entry writes variant + 1 on the medal, so gold gets 1, silver 2
    /// and bronze 3.
    /// </summary>
    static readonly Metal[] medals = [Metal.Gold, Metal.Silver, Metal.Bronze];
    /// <summary>
    /// The CoachCard entry indexes this by level, but takes its count from CoachCard.LevelCount.
    /// There must be at least as many tags as levels, or the last cards throw.
    /// </summary>
    static readonly string[] coachCardTags = ["RHB", "SEAM", "FIELD", "LHB", "SPIN", "WKT"];
    /// <summary>
    /// One number for each ClubGround variant. The table states that count as a literal 6, so
    /// change both together.
    /// </summary>
    static readonly int[] seatCounts = [100, 500, 1_500, 5_000, 15_000, 60_000];
    /// <summary>
    /// Tied to the literal 3 of the MoneyPile entry in the same way.
    /// </summary>
    static readonly int[] amountsOfMoney = [20_000, 2_000_000, 500_000_000];
    /// <summary>
    /// The table's count follows the length, so a new code gets its own variant without further
    /// changes. Adding one moves the unwon sample, which comes last, along by one.
    /// </summary>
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

    /// <summary>
    /// This must stay below the arrays, because their lengths are read while it is built; above
    /// them they would still be null. The lambdas read the fields only when they draw. A repeated
    /// key wouldn't fail: the indexer syntax lets the later entry replace the earlier one.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, (int VariantCount, Sample Draw)> All = new Dictionary<
        string,
        (int, Sample)
    >
    {
        // Some entries below pack two choices into one variant, or spread it over a range.
        // RewardKit has 10 variants for 5 tiers, each with open as 0 and 1: variant 7 gives tier 7
        // / 2 = 3 and open 1. Dividing by the count minus one reaches both ends, as in variant /
        // 11f for 12 postures from 0 to 1. FigureRunning divides by its full count of 8 and so
        // stops at .875.
        ["Crest"] = (Crest.Count, (canvas, area, variant) =>
            Crest.Draw(canvas, area.MidX, area.MidY, area.Width, variant)
        ),
        ["Shirt"] = (16, DrawShirtPattern),
        ["ClubShirt"] = (Shirts.All.Length, (canvas, area, variant) =>
            Shirts.Draw(canvas, area.MidX, area.MidY, area.Width, Shirts.All[variant], $"{variant + 7}")
        ),
        ["Pennant"] = (Pennant.Count, (canvas, area, variant) =>
            Pennant.Draw(canvas, area.MidX, area.MidY, area.Width, variant)
        ),
        ["Flag"] = (flags.Length, (canvas, area, variant) =>
            Flag.Draw(canvas, area.Left, area.Top + area.Height / 6, area.Width, flags[variant])
        ),
        ["Land"] = (landscapes.Length, (canvas, area, variant) =>
            Landscape.Of(landscapes[variant]).DrawView(canvas, area, area.Height * .66f, area.Width / 260)
        ),
        ["Island"] = (landscapes.Length, (canvas, area, variant) =>
            Landscape
                .Of(landscapes[variant])
                .DrawIsland(canvas, area.MidX, area.Bottom - area.Height * .3f, area.Width / 400)
        ),
        ["Coin"] = (coins.Length, (canvas, area, variant) => coins[variant](canvas, area.MidX, area.MidY, area.Width)),
        ["ScoutPoints"] = (3, (canvas, area, variant) =>
            Coins.DrawScoutPoints(canvas, area.MidX, area.MidY, area.Width, variant + 1)
        ),
        ["ScoutJersey"] = (3, (canvas, area, variant) =>
            Shirts.DrawScoutPoints(canvas, area.MidX, area.MidY, area.Width, variant + 1)
        ),
        ["Trophy"] = (trophies.Length + 1, DrawTrophy),
        ["Medal"] = (3, (canvas, area, variant) =>
            Trophy.DrawMedal(canvas, area.MidX, area.MidY, area.Width, medals[variant], $"{variant + 1}")
        ),
        ["RewardKit"] = (10, (canvas, area, variant) =>
            RewardKit.Draw(canvas, area.MidX, area.MidY, area.Width, (KitTier)(variant / 2), open: variant % 2)
        ),
        ["AchievementBadge"] = (AchievementBadge.Kinds.Count, DrawAchievementBadge),
        ["PowerUp"] = (2, (canvas, area, variant) =>
            PowerUp.Draw(canvas, area.MidX, area.MidY, area.Width, open: variant)
        ),
        ["CoachCard"] = (CoachCard.LevelCount, (canvas, area, variant) =>
            CoachCard.Draw(canvas, area.MidX, area.MidY, area.Height, variant, coachCardTags[variant])
        ),
        ["GlintcoinHeap"] = (GlintcoinHeap.SizeCount, (canvas, area, variant) =>
            GlintcoinHeap.Draw(canvas, area.MidX, area.Bottom, area.Width, variant)
        ),
        ["MemberCard"] = (1, (canvas, area, _) =>
            MemberCard.Draw(canvas, area.MidX, area.MidY, area.Width, "Niamh", "Harbour Hawks")
        ),
        ["PracticeBanknote"] = (1, (canvas, area, _) =>
            PracticeBanknote.Draw(canvas, area.MidX, area.MidY, area.Width)
        ),
        ["LevelBadge"] = (LevelBadge.RankCount, (canvas, area, variant) =>
            LevelBadge.Draw(canvas, area.MidX, area.MidY, area.Width, variant + 1, $"{variant * 9 + 3}")
        ),
        ["PointingHand"] = (8, (canvas, area, variant) =>
            PointingHand.Draw(canvas, area.MidX, area.MidY, area.Width / 2, (Direction)variant)
        ),
        ["Assistant"] = (7, (canvas, area, variant) =>
            AssistantPicture.DrawBust(canvas, area.Left, area.Top, area.Width, (Mood)variant)
        ),
        ["Portrait"] = (Portrait.Count, (canvas, area, variant) =>
            Portrait.Draw(canvas, area.MidX, area.MidY, area.Width, variant, shirt)
        ),
        ["PortraitOfMan"] = (24, (canvas, area, variant) =>
            Portrait.Draw(canvas, area.MidX, area.MidY, area.Width, Person.Man(variant), variant, shirt)
        ),
        ["PortraitOfWoman"] = (24, (canvas, area, variant) =>
            Portrait.Draw(canvas, area.MidX, area.MidY, area.Width, Person.Woman(variant), variant, shirt)
        ),
        ["Pose"] = (Pose.All.Count, DrawPose),
        ["Player"] = (24, DrawPlayer),
        ["Lifter"] = (4, (canvas, area, variant) =>
            Lifter.Draw(canvas, area.MidX, area.Bottom, area.Height * .8f, player, variant / 3f, variant * 4)
        ),
        ["TrainingPicture"] = (9, (canvas, area, variant) =>
            TrainingPicture.Draw(canvas, area, (Exercise)variant, player)
        ),
        ["TrainingGround"] = (2, DrawTrainingGround),
        ["FigureOfFielder"] = (8, (canvas, area, variant) =>
            GroundFigures.DrawFielder(canvas, area.MidX, area.Bottom, area.Width, player, variant * 45)
        ),
        ["FigureRunning"] = (8, (canvas, area, variant) =>
            GroundFigures.DrawFielder(canvas, area.MidX, area.Bottom, area.Width, player, facing: 90, variant / 8f)
        ),
        ["FigureOfBowler"] = (6, DrawBowlerFigure),
        ["FigureOfBatsman"] = (9, DrawBatsmanFigure),
        ["FigureOfKeeper"] = (2, DrawKeeperFigure),
        ["FigureOfUmpire"] = (2, DrawUmpireFigure),
        ["AthleteToRight"] = (12, (canvas, area, variant) =>
            DrawAthlete(canvas, area, Posture.Interpolate(Posture.DriveToRight, variant / 11f), turn: 0)
        ),
        ["AthleteToLeft"] = (12, (canvas, area, variant) =>
            DrawAthlete(canvas, area, Posture.Interpolate(Posture.PullToLeft, variant / 11f), turn: 0)
        ),
        ["AthleteBowling"] = (12, (canvas, area, variant) =>
            DrawAthlete(canvas, area, Posture.Interpolate(Posture.Bowling, variant / 11f), turn: 180, isBatting: false)
        ),
        ["AthleteRunning"] = (16, DrawRunningAthlete),
        ["AthleteCheering"] = (3, DrawCheeringAthlete),
        ["Confetti"] = (20, (canvas, area, variant) =>
            Confetti.Draw(canvas, area.MidX, area.MidY, area.Width * .6f, variant, variant * .13f)
        ),
        ["Bat"] = (1, (canvas, area, _) =>
            Equipment.DrawBat(
                canvas,
                area.Left + area.Width * .2f,
                area.Top + area.Height * .2f,
                length: area.Height * .8f,
                turn: 45
            )
        ),
        ["Ball"] = (2, (canvas, area, variant) =>
            Equipment.DrawBall(canvas, area.MidX, area.MidY, area.Width, white: variant == 1)
        ),
        ["Stumps"] = (3, (canvas, area, variant) =>
            Equipment.DrawStumps(canvas, area.MidX, area.Bottom, height: area.Height * .8f, hit: variant / 2f)
        ),
        ["ClubGround"] = (6, DrawClubGround),
        ["PitchStrip"] = (4, (canvas, area, variant) =>
            PitchStrip.Draw(canvas, area.MidX, area.MidY, area.Height, (PitchKind)(variant + 1))
        ),
        ["MoneyPile"] = (3, (canvas, area, variant) =>
            MoneyPile.Draw(canvas, area.MidX, area.Bottom - area.Height * .12f, area.Width, amountsOfMoney[variant])
        ),
        ["Youngster"] = (12, DrawYoungster),
        ["Tunnel"] = (2, DrawTunnel),
        ["TraitPicture"] = (TraitPicture.Types.Count, DrawTrait),
        ["Arena"] = (2, (canvas, area, variant) => Arena.Draw(canvas, area, floodlit: variant == 1)),
    };

    static void DrawShirtPattern(SKCanvas canvas, SKRect area, int variant)
    {
        // The copy differs only in its pattern, so the shared shirt keeps its own for the
        // portraits.
        var patterned = shirt with { Pattern = (ShirtPattern)variant };
        // The 16 numbers run from 3 to 108, which shows one, two and three digits: variant 0 gives
        // 3, 1 gives 10 and 14 gives 101.
        Shirts.Draw(canvas, area.MidX, area.MidY, area.Width, patterned, $"{variant * 7 + 3}");
    }

    /// <summary>Draws a trophy. After the last one, the first follows again as one that hasn't been won.</summary>
    static void DrawTrophy(SKCanvas canvas, SKRect area, int variant)
    {
        // With 20 codes, variant 20 wraps round to index 0, and 20 < 20 makes it unwon.
        string code = trophies[variant % trophies.Length];
        Trophy.Draw(canvas, area.MidX, area.MidY, area.Width, code, won: variant < trophies.Length);
    }

    static void DrawAchievementBadge(SKCanvas canvas, SKRect area, int variant)
    {
        string kind = AchievementBadge.Kinds.ElementAt(variant);
        // Levels cycle from 1 to 5 while the kinds advance: variant 4 gets level 5, and variant 5
        // starts again at 1. Each kind is thus shown at a single level.
        int level = variant % 5 + 1;
        AchievementBadge.Draw(canvas, area.MidX, area.MidY, area.Width, kind, level);
    }

    static void DrawPose(SKCanvas canvas, SKRect area, int variant)
    {
        // The variant is a position in the collection's own order, so reordering Pose.All changes
        // which pose a variant shows.
        var pose = Pose.All.Values.ElementAt(variant);
        Athlete.Draw(canvas, area.MidX, area.Bottom, height: area.Height * .8f, shirt.CreateAppearance(variant), pose);
    }

    static void DrawPlayer(SKCanvas canvas, SKRect area, int variant)
    {
        // Even variants show hair and odd ones a cap, while the appearance changes with each
        // variant.
        var headgear = variant % 2 == 0 ? Headgear.Hair : Headgear.Cap;
        var pose = Pose.ArmsCrossed with { Outfit = new(headgear) };
        Athlete.Draw(canvas, area.MidX, area.Bottom, height: area.Height * .9f, shirt.CreateAppearance(variant), pose);
    }

    static void DrawTrainingGround(SKCanvas canvas, SKRect area, int variant)
    {
        if (variant == 0)
            TrainingGround.DrawNets(canvas, area);
        else
            TrainingGround.DrawGym(canvas, area);
    }

    static void DrawBowlerFigure(SKCanvas canvas, SKRect area, int variant)
    {
        float stride = variant / 6f;
        float arm = variant / 5f;
        // The ball is in the hand up to variant 3, where arm is .6, and gone from variant 4, where
        // it is .8. Arm reaches 1 in the last variant; stride ends at 5/6.
        bool hasBall = variant < 4;
        GroundFigures.DrawBowler(canvas, area.MidX, area.Bottom, area.Width, player, facing: 0, stride, arm, hasBall);
    }

    static void DrawBatsmanFigure(SKCanvas canvas, SKRect area, int variant)
    {
        float facing = variant < 7 ? 180 : 0;
        // Null is passed on as a case of its own, distinct from 0. The type has to be written out,
        // since var can't infer one from a float and null.
        float? stride = variant is 6 or 8 ? .3f : null;
        // Variant 0 has no swing at all. Variant 1 starts one at 0, and variant 5 reaches 1 in
        // steps of a quarter.
        float? swing = variant > 0 ? (variant - 1) / 4f : null;
        GroundFigures.DrawBatsman(canvas, area.MidX, area.Bottom, area.Width, player, facing, stride, swing);
    }

    static void DrawKeeperFigure(SKCanvas canvas, SKRect area, int variant)
    {
        float? stride = variant == 1 ? .3f : null;
        GroundFigures.DrawKeeper(canvas, area.MidX, area.Bottom, area.Width, player, facing: 180, stride);
    }

    static void DrawUmpireFigure(SKCanvas canvas, SKRect area, int variant)
    {
        float? stride = variant == 1 ? .3f : null;
        GroundFigures.DrawUmpire(canvas, area.MidX, area.Bottom, area.Width, facing: 180, stride);
    }

    static void DrawRunningAthlete(SKCanvas canvas, SKRect area, int variant)
    {
        bool isBatting = variant < 8;
        // Each half of the 16 variants, batting and then not, has four with turn 0 and four with
        // 180. Variant 13 isn't batting, has 13 % 8 = 5 and so turn 180, and runs at phase 13 / 8
        // = 1.625.
        float turn = variant % 8 < 4 ? 0 : 180;
        DrawAthlete(canvas, area, Posture.Run(variant / 8f, isBatting), turn, isBatting);
    }

    static void DrawCheeringAthlete(SKCanvas canvas, SKRect area, int variant)
    {
        var posture = variant switch
        {
            0 => Posture.Triumph,
            1 => Posture.Joy,
            _ => Posture.BatOverShoulder,
        };
        // Only the posture of variant 1 goes without helmet and guards, so this condition must
        // follow the order of the switch above.
        DrawAthlete(canvas, area, posture, turn: 180, isBatting: variant != 1);
    }

    /// <summary>
    /// Dresses the shared player to suit the posture. The caller must pass an isBatting that
    /// matches the posture, as nothing here compares them; leaving it out means batting.
    /// </summary>
    static void DrawAthlete(SKCanvas canvas, SKRect area, Posture posture, float turn, bool isBatting = true)
    {
        var headgear = isBatting ? Headgear.Helmet : Headgear.Hair;
        var guards = isBatting ? Guards.Batting : Guards.None;
        Outfit outfit = new(headgear, guards, "18", "Mehra");
        Athlete.Draw(canvas, area.MidX, area.Bottom, height: area.Height * .8f, player, posture, outfit, turn);
    }

    static void DrawClubGround(SKCanvas canvas, SKRect area, int variant)
    {
        // Kinds run from 1 to 4 and then repeat, so variants 4 and 5 get kinds 1 and 2 again, with
        // more seats. Kind 0 isn't drawn, just as in PitchStrip.
        var pitch = (PitchKind)(variant % 4 + 1);
        ClubGround.Draw(canvas, area, seatCounts[variant], pitch, building: variant == 1);
    }

    static void DrawYoungster(SKCanvas canvas, SKRect area, int variant)
    {
        if (variant < 3)
        {
            // Variants 0 to 2 stand still at levels 1 to 3. Returning here keeps steps below from
            // becoming negative.
            Youngster.Draw(canvas, area.MidX, area.Bottom, area.Height * .8f, variant + 1);
            return;
        }
        int level = variant % 3 + 1;
        float steps = (variant - 3) / 8f;
        // The nine walking variants take steps from 0 to 1 and light from 1/9 to 1. Variant 7 has
        // level 7 % 3 + 1 = 2, steps 4 / 8 = .5 and light 5 / 9.
        float light = (variant - 2) / 9f;
        Youngster.DrawWalking(canvas, area.MidX, area.Bottom, area.Height * .9f, level, steps, light, player.Skin);
    }

    static void DrawTunnel(SKCanvas canvas, SKRect area, int variant)
    {
        const float DrawnWidth = 720;
        // The tunnel is drawn in units of a square 720 wide, so an area of 180 gives a scale of
        // .25. This comes before the clip, whose path is in the same units. Both last until the
        // method ends and are disposed in reverse order, the clip first.
        using var _ = canvas.Transform(area.Left, area.Top, scale: area.Width / DrawnWidth);
        using var inside = canvas.ClipTo("M0 0 H720 V720 H0 Z");
        Tunnel.Draw(canvas, lamps: variant, Palette.Cyan);
    }

    static void DrawTrait(SKCanvas canvas, SKRect area, int variant)
    {
        string type = TraitPicture.Types.ElementAt(variant);
        // Relies on the order of TraitPicture.Types: the first eight are drawn as batting. A type
        // inserted among them pushes the eighth over to the other group.
        bool isBatting = variant < 8;
        TraitPicture.Draw(canvas, area, type, isBatting, player);
    }
}
