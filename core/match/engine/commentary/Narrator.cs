using System.Text.RegularExpressions;

namespace Vantrel.Core;

/// <summary>
/// Writes the commentary for each ball: who did what, and what it means for the match. Lines are only repeated when all
/// others of their kind have been used.
/// </summary>
/// <param name="getFielders">Returns the occupied fielding positions, so that the commentary names no others. An empty
/// result means that they are unknown. Null in matches between clubs, which always have the same fields.</param>
sealed partial class Narrator(Match match, Dice dice, Func<IReadOnlyCollection<string>>? getFielders = null)
{
    /// <summary>The number of balls without a boundary after which one is special.</summary>
    const int LongDrought = 20;

    /// <summary>The number of balls in which several wickets are a collapse.</summary>
    const int CollapseBalls = 12;

    /// <summary>The number of balls in which two wickets have fallen quickly.</summary>
    const int QuickWicketBalls = 7;

    // numbers of runs that are worth a comment
    const int DearOver = 15;
    const int BigPartnership = 35;
    const int FineInnings = 40;

    const int MaxTries = 9;
    const float LongLineChance = .4f;

    // how many of the balls without a run the batsman misses
    const float MissChance = .35f;
    const float MissChanceWhenHittingOut = .55f;

    static readonly string[] nameSlots = ["{batsman}", "{bowler}", "{mate}"];

    // words that only fit fast bowling, and only spin
    static readonly string[] wordsForSeam =
    [
        "hooks",
        "uppercuts",
        "ramps",
        "Dug out",
        "Jammed out",
        "Yorker",
        "blockhole",
        "Bouncer",
        "nips",
        "slower one",
        "pace off",
        // no fielder stands there for a spinner
        "straight bat",
        "Played straight",
        "down the ground",
    ];
    static readonly string[] wordsForSpin =
    [
        "Swept",
        "Paddled",
        "reverse-sweeps",
        "the sweep",
        "turns past",
        "for turn",
        "charges",
    ];

    // words that say how a ball was bowled or hit: managers choose this themselves if every ball is aimed
    static readonly string[] wordsAboutAim =
    [
        "Short from",
        "drops it short",
        "Full from",
        "goes full",
        "Width from",
        "strays onto the pads",
        "off his hip",
        "hooks",
        "uppercuts",
        "reverse-sweeps",
    ];

    readonly Dictionary<string[], Stack<string>> decks = [];
    readonly HashSet<string> usedComments = [];

    /// <summary>The deliveries of the current innings, newest last.</summary>
    readonly List<MatchEvent> balls = [];

    /// <summary>Decides whether the batsman misses a ball off which nobody scores.</summary>
    public bool DrawMiss() => dice.Chance(AreHittingOut ? MissChanceWhenHittingOut : MissChance);

    /// <summary>Writes the commentary for a ball, which must already have been entered in the scorecards.</summary>
    /// <param name="fielder">The position of the fielder who stopped the ball, or empty if it isn't known.</param>
    /// <returns>The full commentary, which sometimes builds on the ball's existing commentary.</returns>
    public string WriteCommentary(MatchEvent ball, string fielder)
    {
        if (balls.Count > 0 && balls[0].InningsNumber != ball.InningsNumber)
            balls.Clear();
        balls.Add(ball);

        string comment = "";
        bool isNew = false;
        for (int tries = 0; tries < MaxTries && !isNew; tries++)
        {
            comment = Compose(ball, fielder);
            isNew = usedComments.Add(comment);
        }
        return comment;
    }

    string Compose(MatchEvent ball, string fielder)
    {
        string comment = ComposeWithoutTrait(ball, fielder);
        if (ball.DecidedBy == "")
            return comment;
        string traitLine = Draw(TraitLines.Of(ball));
        return $"{comment} {FillSlots(traitLine, ball, fielder)}";
    }

    string ComposeWithoutTrait(MatchEvent ball, string fielder)
    {
        var situationLines = FindSituationLines(ball);
        string description = DescribeBall(ball, fielder, isAlone: situationLines == null);
        if (situationLines == null)
            return FillSlots(description, ball, fielder);

        // look for a line that doesn't name a player who is already named in the description
        string situationLine = Draw(situationLines);
        for (int tries = 0; tries < MaxTries && ShareName(description, situationLine); tries++)
            situationLine = Draw(situationLines);
        return FillSlots($"{description} {situationLine}", ball, fielder);
    }

    static bool ShareName(string line, string otherLine) =>
        nameSlots.Any(name => line.Contains(name) && otherLine.Contains(name));

    /// <param name="isAlone">Whether the description is the only commentary on this ball, which leaves room for a long
    /// line.</param>
    string DescribeBall(MatchEvent ball, string fielder, bool isAlone)
    {
        if (ball.EventType == EventKind.Wide)
            return Draw(OrdinaryBallLines.Wide);
        if (!ball.IsWicketOrBoundary())
            return DescribeOrdinaryBall(ball, fielder);
        // most long lines say how the ball was bowled or hit
        bool canBeLong = isAlone && ball.Commentary != "" && match.Type != Match.Aimed;
        if (canBeLong && dice.Chance(LongLineChance))
            return AddBatsman(ball);
        return ball.EventType == EventKind.Out ? DescribeWicket(ball) : DescribeBoundary(ball);
    }

    /// <summary>Adds the batsman's name to the ball's existing commentary, which names nobody.</summary>
    string AddBatsman(MatchEvent ball)
    {
        if (ball.EventType == EventKind.Out)
            return $"{ball.Commentary.Trim()} {Draw(SituationLines.Gone)}";
        // "FOUR!" becomes "FOUR for {batsman}!"
        int exclamationMark = ball.Commentary.IndexOf('!');
        return ball.Commentary.Insert(exclamationMark, " for {batsman}");
    }

    string DescribeWicket(MatchEvent ball)
    {
        if (ball.IsRunOut())
            return Draw(NamedLines.RunOut);
        if (ball.IsCaughtByBowler())
            return Draw(NamedLines.CaughtByBowler);
        string[] lines = ball.ModeOfDismissal switch
        {
            Dismissal.Bowled => NamedLines.Bowled,
            Dismissal.LegBefore => NamedLines.LegBefore,
            Dismissal.CaughtBehind => NamedLines.CaughtBehind,
            Dismissal.Stumped => NamedLines.Stumped,
            _ => NamedLines.Caught,
        };
        return Draw(lines);
    }

    string DescribeBoundary(MatchEvent ball)
    {
        var fours = ball.IsLofted ? NamedLines.Lofted : NamedLines.Ground;
        var linesByRegion = ball.Runs == 6 ? NamedLines.Six : fours;
        return DrawFitting(linesByRegion[GetRegion(ball)], ball);
    }

    string DescribeOrdinaryBall(MatchEvent ball, string fielder)
    {
        if (ball.DroppedCatch > 0)
            return Draw(OrdinaryBallLines.Dropped);
        if (ball.IsLegBye)
            return Draw(OrdinaryBallLines.LegBye);
        if (ball.Byes > 0)
            return Draw(OrdinaryBallLines.Bye);
        if (ball.MisfieldRuns > 0)
            return Draw(OrdinaryBallLines.Misfield);
        if (ball.RunsSaved > 0)
            return Draw(ball.Runs + ball.RunsSaved == 4 ? OrdinaryBallLines.SavedFour : OrdinaryBallLines.Saved);
        // managers who miss a ball have always tried to hit it
        bool hasManagerMissed = match.SegmentOf(ball) == 0;
        if (hasManagerMissed || ball.IsMissed && AreHittingOut)
            return DrawFitting(OrdinaryBallLines.SwungAndMissed, ball);
        if (ball.IsMissed)
            return DrawFitting(OrdinaryBallLines.Missed, ball);

        string stroke = DrawFitting(GetStrokes(ball)[GetRegion(ball)], ball);
        // the win matters more than how the batsmen ran
        if (IsTargetReached)
            return $"{stroke}.";
        bool isUrgent = AreHittingOut || IsCloseChase;
        var endsByRuns = isUrgent ? OrdinaryBallLines.UrgentEnds : OrdinaryBallLines.Ends;
        string[] ends = endsByRuns[Math.Clamp(ball.Runs, 0, endsByRuns.Length - 1)];
        // if it isn't known who fielded the ball, the line must not name a position where nobody stands
        bool isFielderKnown = fielder != "" || getFielders == null;
        string end = isFielderKnown ? Draw(ends) : DrawFitting(ends, ball);
        return stroke + end;
    }

    string[][] GetStrokes(MatchEvent ball)
    {
        if (match.Type == Match.Aimed)
            return OrdinaryBallLines.AimedStrokes;
        // nobody defends in the last overs, and a soft stroke doesn't bring two runs
        bool isFirm = IsEndOfInnings || AreHittingOut || ball.Runs >= 2;
        return isFirm ? OrdinaryBallLines.FirmStrokes : OrdinaryBallLines.Strokes;
    }

    /// <summary>The index of the region that the ball went to, mirrored for a left-hander.</summary>
    int GetRegion(MatchEvent ball)
    {
        int segment = Math.Clamp(match.SegmentOf(ball), 1, Match.Sectors);
        if (FindBatsman(ball) is { } batsman)
            segment = batsman.SegmentForRightHander(segment);
        return segment - 1;
    }

    /// <summary>Draws the next line from a shuffled deck, so that none is repeated before all have been used.</summary>
    string Draw(string[] lines)
    {
        if (!decks.TryGetValue(lines, out var deck))
        {
            deck = [];
            decks.Add(lines, deck);
        }
        if (deck.Count == 0)
            foreach (string line in Shuffle(lines))
                deck.Push(line);
        return deck.Pop();
    }

    string[] Shuffle(string[] lines)
    {
        string[] shuffled = [.. lines];
        for (int i = shuffled.Length - 1; i > 0; i--)
        {
            int other = dice.Next(0, i + 1);
            (shuffled[i], shuffled[other]) = (shuffled[other], shuffled[i]);
        }
        return shuffled;
    }

    /// <summary>
    /// Picks a line that only names occupied fielding positions, and suits the bowling. If there is none, picks any line.
    /// </summary>
    string DrawFitting(string[] lines, MatchEvent ball)
    {
        var fielders = getFielders?.Invoke() ?? OrdinaryBallLines.GetField(Innings).Positions;
        string[] wrongWords = IsSpin(ball) ? wordsForSeam : wordsForSpin;
        if (match.Type == Match.Aimed)
            wrongWords = [.. wrongWords, .. wordsAboutAim];
        string line = Draw(lines);
        // the deck may be shuffled on the way, but after two rounds all lines have been seen
        for (int tries = 1; tries < 2 * lines.Length && !IsFitting(); tries++)
            line = Draw(lines);
        return line;

        bool IsFitting() => !wrongWords.Any(line.Contains) && MentionedFielders.AreStanding(line, fielders);
    }

    MatchInnings Innings => match.GetCurrentInnings();

    MatchBattingRecord? FindBatsman(MatchEvent ball) => Innings.FindBatsman(ball.BatsmanId);

    /// <summary>
    /// Returns the lines that say what the ball means for the match, or null if it means nothing special.
    /// </summary>
    string[]? FindSituationLines(MatchEvent ball) =>
        ball switch
        {
            { EventType: EventKind.Wide } when !IsTargetReached => null,
            { EventType: EventKind.Out } => FindLinesAfterWicket(ball),
            { Runs: >= 4 } => FindLinesAfterBoundary(ball),
            _ => FindLinesAfterFewRuns(ball),
        };

    string[]? FindLinesAfterWicket(MatchEvent ball)
    {
        int wicketsInARow = CountWicketsInARow(ball.BowlerId);
        if (wicketsInARow == 3)
            return SituationLines.HatTrick;
        if (match.HasInningsEnded())
            return null;
        // between two overs, the next ball isn't his
        bool isOverOngoing = BallsLeft % Match.BallsPerOver > 0;
        if (wicketsInARow == 2 && isOverOngoing)
            return SituationLines.OnHatTrick;
        if (CountWickets(CollapseBalls) >= 3)
            return SituationLines.Collapse;
        if (ball.IsDismissal() && Innings.FindBowler(ball.BowlerId)?.Wickets == 3)
            return SituationLines.ThirdWicket;

        var batsman = FindBatsman(ball);
        if (batsman?.RunsScored >= FineInnings)
            return SituationLines.FineInnings;
        if (PartnershipRuns >= BigPartnership)
            return SituationLines.EndOfStand;
        if (IsCloseChase)
            return SituationLines.WicketInCloseChase;
        if (batsman is { RunsScored: 0, BallsFaced: 1 })
            return SituationLines.FirstBall;
        if (batsman is { RunsScored: 0 })
            return SituationLines.Duck;
        return CountWickets(QuickWicketBalls) == 2 ? SituationLines.TwoQuickly : null;
    }

    string[]? FindLinesAfterBoundary(MatchEvent ball)
    {
        if (IsTargetReached)
            return SituationLines.WinningHit;
        if (match.HasInningsEnded())
            return null;
        int boundariesInARow = CountBoundariesInARow();
        if (boundariesInARow >= 3)
            return SituationLines.ThreeInARow;

        // whether a run off each ball is enough
        bool isChaseEasy = RunsNeeded <= BallsLeft;
        bool wasChaseEasy = RunsNeeded + ball.Runs <= BallsLeft;
        if (IsEndOfChase && isChaseEasy && !wasChaseEasy)
            return SituationLines.ChaseInSight;
        if (IsCloseChase && RunsNeeded > 1.5 * BallsLeft)
            return SituationLines.ChaseIsOn;

        bool isOneSixShort = FindBatsman(ball)?.RunsScored is >= 44 and < 50 or >= 94 and < 100;
        if (isOneSixShort)
            return SituationLines.NearFifty;
        if (Innings.Overs[^1].Runs >= DearOver)
            return SituationLines.DearOver;
        if (boundariesInARow == 2)
            return SituationLines.TwoInARow;
        int partnershipRunsBefore = PartnershipRuns - ball.Runs;
        if (PartnershipRuns / BigPartnership > partnershipRunsBefore / BigPartnership)
            return SituationLines.Stand;
        return CountBallsSinceBoundary() >= LongDrought ? SituationLines.Drought : null;
    }

    string[]? FindLinesAfterFewRuns(MatchEvent ball)
    {
        if (IsTargetReached)
            return SituationLines.WinningRun;
        if (match.HasInningsEnded())
            return null;
        bool isLastOver = BallsLeft <= Match.BallsPerOver;
        if (isLastOver && IsCloseChase)
            return SituationLines.Tension;
        // a dropped catch is news enough
        if (ball.DroppedCatch > 0)
            return null;
        if (ball.Runs > 0 && FindBatsman(ball) is { RunsScored: 49 or 99 })
            return SituationLines.OneShort;
        if (ball.Runs > 0 && ball.Byes <= 0 && FindBatsman(ball)?.RunsScored == ball.Runs && !isLastOver)
            return SituationLines.OffTheMark;
        // mention a series of dot balls once, and a long one once more
        return CountDotsInARow() is 4 or 7 && !NeedFewRuns ? SituationLines.Pressure : null;
    }

    /// <summary>The number of wickets in the latest deliveries.</summary>
    int CountWickets(int deliveries) => balls.TakeLast(deliveries).Count(ball => ball.EventType == EventKind.Out);

    /// <summary>The number of wickets that a bowler has taken with his latest balls.</summary>
    int CountWicketsInARow(int bowlerId)
    {
        var ballsOfBowler = balls.Where(ball => ball.IsBall() && ball.BowlerId == bowlerId);
        return ballsOfBowler.Reverse().TakeWhile(ball => ball.IsDismissal()).Count();
    }

    /// <summary>The number of boundaries in a row off the same bowler.</summary>
    int CountBoundariesInARow()
    {
        int bowlerId = balls[^1].BowlerId;
        return CountInARow(ball => ball is { EventType: EventKind.Runs, Runs: >= 4 } && ball.BowlerId == bowlerId);
    }

    int CountDotsInARow() => CountInARow(ball => ball.Runs == 0);

    /// <summary>The number of latest deliveries in a row that fulfil a condition.</summary>
    int CountInARow(Func<MatchEvent, bool> condition) =>
        balls.Count - 1 - balls.FindLastIndex(ball => !condition(ball));

    /// <summary>The number of balls since the previous boundary, up to and including the latest ball.</summary>
    int CountBallsSinceBoundary()
    {
        var since = balls.SkipLast(1).Reverse().TakeWhile(ball => ball.Runs < 4);
        return since.Count(ball => ball.IsBall()) + 1;
    }

    int PartnershipRuns => Innings.Partnerships is [.., var partnership] ? partnership.TotalRuns : 0;

    int BallsLeft => match.BallsLeft;

    /// <summary>The number of runs that the chasing side needs to win; 0 in the first innings.</summary>
    int RunsNeeded => Innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 - Innings.TotalRuns : 0;

    bool IsTargetReached => Innings.Number == 2 && RunsNeeded <= 0;

    /// <summary>Whether the innings is in the last quarter of its overs.</summary>
    bool IsEndOfInnings => BallsLeft <= Match.BallsPerOver * match.TotalOvers / 4;

    /// <summary>Whether the chasing side still needs runs, and is in the last quarter of its overs.</summary>
    bool IsEndOfChase => RunsNeeded > 0 && IsEndOfInnings;

    /// <summary>Whether the chasing side needs no more than a run off each ball.</summary>
    bool NeedFewRuns => Innings.Number == 2 && RunsNeeded <= BallsLeft;

    /// <summary>Whether the batsmen have no time left for careful shots, or are far behind in a chase.</summary>
    bool AreHittingOut => IsEndOfInnings && !NeedFewRuns || RunsNeeded > 2 * BallsLeft;

    /// <summary>
    /// Whether both sides can still win. A six may be enough off the last ball, and a dot ball may be one too many.
    /// </summary>
    bool IsCloseChase => IsEndOfChase && RunsNeeded <= 2 * BallsLeft + 4 && RunsNeeded >= BallsLeft / 2;

    [GeneratedRegex("{[a-z]+}")]
    private static partial Regex Slots { get; }

    string FillSlots(string line, MatchEvent ball, string fielder)
    {
        return Slots.Replace(line, slot => Fill(slot.Value, slot.Index));

        string Fill(string slot, int index)
        {
            string value = GetSlotValue(slot, ball, fielder);
            // a space separates the slot from the end of the previous sentence
            bool beginsSentence = index == 0 || line[index - 2] is '.' or '!' or '?';
            return beginsSentence ? Format.Capitalized(value) : value;
        }
    }

    string GetSlotValue(string slot, MatchEvent ball, string fielder) =>
        slot switch
        {
            "{batsman}" => FindBatsman(ball)?.GetLastName() ?? "",
            "{bowler}" => Innings.FindBowler(ball.BowlerId)?.GetLastName() ?? "",
            "{mate}" => FindPartner(ball)?.GetLastName() ?? "",
            "{catcher}" => GetCatcherName(ball),
            "{thrower}" => Innings.FindBowler(ball.RunOutFielderId)?.GetLastName() ?? "",
            "{place}" => fielder != "" ? fielder : GetUsualPlace(ball),
            "{runs}" => $"{FindBatsman(ball)?.RunsScored}",
            "{stand}" => $"{PartnershipRuns}",
            "{over}" => $"{Innings.Overs[^1].Runs}",
            "{count}" => SpellOut(GetCount(ball)),
            "{balls}" => $"{GetBallCount(ball)}",
            _ => slot,
        };

    /// <summary>The position of the fielder who usually stops a ball like this.</summary>
    string GetUsualPlace(MatchEvent ball)
    {
        // without a misfield, there might have been no run
        bool isClose = ball.Runs - ball.MisfieldRuns <= 0;
        var field = OrdinaryBallLines.GetField(Innings);
        return (isClose ? field.Close : field.Deep)[GetRegion(ball)];
    }

    bool IsSpin(MatchEvent ball) => Innings.FindBowler(ball.BowlerId)?.IsSpinner() ?? false;

    MatchBattingRecord? FindPartner(MatchEvent ball)
    {
        if (Innings.Partnerships is not [.., var partnership])
            return null;
        bool isFirst = partnership.Player1.PlayerId == ball.BatsmanId;
        var partner = isFirst ? partnership.Player2 : partnership.Player1;
        return Innings.FindBatsman(partner.PlayerId);
    }

    string GetCatcherName(MatchEvent ball)
    {
        // in simulated matches, all fielders are on the bowling scorecard
        if (Innings.FindBowler(ball.CatcherId) is { } catcher)
            return catcher.GetLastName();
        return ball.CatcherName == "" ? "the fielder" : Player.GetLastName(ball.CatcherName);
    }

    /// <summary>
    /// After a wicket, the number of wickets in the last 12 balls; after a boundary, the number of boundaries in a row;
    /// otherwise, the number of dot balls in a row.
    /// </summary>
    int GetCount(MatchEvent ball)
    {
        if (ball.EventType == EventKind.Out)
            return CountWickets(CollapseBalls);
        return ball.Runs >= 4 ? CountBoundariesInARow() : CountDotsInARow();
    }

    static string SpellOut(int count) =>
        count switch
        {
            3 => "Three",
            4 => "Four",
            5 => "Five",
            6 => "Six",
            7 => "Seven",
            _ => $"{count}",
        };

    /// <summary>
    /// After a wicket, the number of balls in which the latest wickets fell; otherwise, the number of balls since the
    /// previous boundary.
    /// </summary>
    int GetBallCount(MatchEvent ball)
    {
        if (ball.EventType != EventKind.Out)
            return CountBallsSinceBoundary();
        int wickets = Math.Max(2, CountWickets(CollapseBalls));
        var firstWicket = balls.FindAll(earlier => earlier.EventType == EventKind.Out).TakeLast(wickets).First();
        return balls.Skip(balls.IndexOf(firstWicket)).Count(later => later.IsBall());
    }
}
