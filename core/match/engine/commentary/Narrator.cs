using System.Text.RegularExpressions;

namespace Vantrel.Core;

/// <summary>
/// Writes the commentary for each ball: who did what, and what it means for the match. Lines are only repeated when all
/// others of their kind have been used.
/// </summary>
/// <param name="fielders">Returns the occupied fielding positions, so that the commentary names no others. An empty
/// result means that they are unknown.</param>
sealed partial class Narrator(Match match, Dice dice, Func<IReadOnlyCollection<string>>? fielders = null)
{
    const int LongDrought = 20;
    const int DearOver = 15;
    const int BigPartnership = 35;
    const int FineInnings = 40;
    const int Tries = 9;
    const float LongLineChance = .4f;

    static readonly string[] names = ["{batsman}", "{bowler}", "{mate}"];

    readonly Dictionary<string[], Stack<string>> decks = [];
    readonly HashSet<string> said = [];

    /// <summary>The deliveries of the current innings, newest last.</summary>
    readonly List<MatchEvent> balls = [];

    /// <summary>Writes the commentary for a ball, which must already have been entered in the scorecards.</summary>
    /// <param name="fielder">The position of the fielder who stopped the ball, or empty if it isn't known.</param>
    /// <returns>The full commentary, which sometimes builds on the ball's existing commentary.</returns>
    public string WriteCommentary(MatchEvent ball, string fielder)
    {
        if (balls is [var first, ..] && first.InningsNumber != ball.InningsNumber)
            balls.Clear();
        balls.Add(ball);
        string line = "";
        for (int i = 0; i < Tries && !said.Add(line = Compose(ball, fielder)); i++) { }
        return line;
    }

    string Compose(MatchEvent ball, string fielder) =>
        ball.DecidedBy == ""
            ? ComposeBall(ball, fielder)
            : $"{ComposeBall(ball, fielder)} {Fill(Draw(TraitLines.Of(ball)), ball, fielder)}";

    string ComposeBall(MatchEvent ball, string fielder)
    {
        var situationLines = LinesForSituation(ball);
        string shot =
            ball.EventType == EventKind.Wide ? Draw(OrdinaryBallLines.Wide)
            : ball.IsWicketOrBoundary() ? DescribeHighlight(ball, isAlone: situationLines == null)
            : DescribeOrdinaryBall(ball, fielder);
        if (situationLines == null)
            return Fill(shot, ball, fielder);

        // look for a line that doesn't name a player who is already named in the description of the shot
        string situationLine = Draw(situationLines);
        for (int i = 0; i < Tries && names.Any(name => shot.Contains(name) && situationLine.Contains(name)); i++)
            situationLine = Draw(situationLines);
        return Fill($"{shot} {situationLine}", ball, fielder);
    }

    /// <param name="isAlone">Whether the description is the only commentary on this ball, which leaves room for a long
    /// line.</param>
    string DescribeHighlight(MatchEvent ball, bool isAlone)
    {
        bool isOut = ball.EventType == EventKind.Out;
        if (isAlone && ball.Commentary != "" && dice.Chance(LongLineChance))
            return isOut
                ? $"{ball.Commentary.Trim()} {Draw(SituationLines.Gone)}"
                : ball.Commentary.Insert(ball.Commentary.IndexOf('!'), " for {batsman}");
        if (!isOut)
            return DrawFitting(
                (
                    ball.Runs == 6 ? NamedLines.Six
                    : ball.IsLofted ? NamedLines.Lofted
                    : NamedLines.Ground
                )[RegionOf(ball)]
            );
        return Draw(
            ball.ModeOfDismissal switch
            {
                Dismissal.Bowled => NamedLines.Bowled,
                Dismissal.LegBefore => NamedLines.LegBefore,
                Dismissal.CaughtBehind => NamedLines.CaughtBehind,
                Dismissal.Stumped => NamedLines.Stumped,
                _ => NamedLines.Caught,
            }
        );
    }

    string DescribeOrdinaryBall(MatchEvent ball, string fielder)
    {
        string[] ends = OrdinaryBallLines.Ends[Math.Clamp(ball.Runs, 0, OrdinaryBallLines.Ends.Length - 1)];
        return ball switch
        {
            { DroppedCatch: > 0 } => Draw(OrdinaryBallLines.Dropped),
            { Byes: > 0 } => Draw(OrdinaryBallLines.Bye),
            { MisfieldRuns: > 0 } => Draw(OrdinaryBallLines.Misfield),
            { RunsSaved: > 0 } => Draw(OrdinaryBallLines.Saved),
            _ when match.SegmentOf(ball) == 0 => Draw(OrdinaryBallLines.Missed),
            _ => Draw(
                (match.Type == Match.Aimed ? OrdinaryBallLines.AimedStrokes : OrdinaryBallLines.Strokes)[RegionOf(ball)]
            ) + (fielder == "" ? DrawFitting(ends) : Draw(ends)),
        };
    }

    /// <summary>The index of the region that the ball went to, mirrored for a left-hander.</summary>
    int RegionOf(MatchEvent ball)
    {
        int segment = Math.Clamp(match.SegmentOf(ball), 1, Match.Sectors);
        return (Striker(ball)?.SegmentForRightHander(segment) ?? segment) - 1;
    }

    /// <summary>Draws the next line from a shuffled deck, so that none is repeated before all have been used.</summary>
    string Draw(string[] lines)
    {
        if (!decks.TryGetValue(lines, out var deck))
            decks[lines] = deck = [];
        if (deck.Count > 0)
            return deck.Pop();
        string[] shuffled = [.. lines];
        for (int i = shuffled.Length - 1; i > 0; i--)
        {
            int other = dice.Next(0, i + 1);
            (shuffled[i], shuffled[other]) = (shuffled[other], shuffled[i]);
        }
        foreach (string line in shuffled)
            deck.Push(line);
        return deck.Pop();
    }

    /// <summary>Picks a line that only names occupied fielding positions or, if there is none, any line.</summary>
    string DrawFitting(string[] lines)
    {
        var standing = fielders?.Invoke() ?? [];
        string line = Draw(lines);
        for (int i = 1; i < lines.Length && !MentionedFielders.AreStanding(line, standing); i++)
            line = Draw(lines);
        return line;
    }

    MatchInnings Innings => match.GetCurrentInnings();

    MatchBattingRecord? Striker(MatchEvent ball) => Innings.FindBatsman(ball.BatsmanId);

    /// <summary>
    /// Returns the lines that say what the ball means for the match, or null if it means nothing special.
    /// </summary>
    string[]? LinesForSituation(MatchEvent ball) =>
        ball switch
        {
            { EventType: EventKind.Wide } => null,
            { EventType: EventKind.Out } => LinesForWicket(ball),
            { Runs: >= 4 } => LinesForBoundary(ball),
            _ => LinesForOrdinaryBall(ball),
        };

    string[]? LinesForWicket(MatchEvent ball)
    {
        var batsman = Striker(ball);
        int inARow = balls
            .Where(one => one.IsBall() && one.BowlerId == ball.BowlerId)
            .Reverse()
            .TakeWhile(one => one.IsDismissal())
            .Count();
        return inARow == 3 ? SituationLines.HatTrick
            : match.HasInningsEnded() ? null
            : inARow == 2 ? SituationLines.OnHatTrick
            : WicketsIn(12) >= 3 ? SituationLines.Collapse
            : Innings.FindBowler(ball.BowlerId)?.Wickets == 3 ? SituationLines.ThirdWicket
            : batsman?.RunsScored >= FineInnings ? SituationLines.FineInnings
            : PartnershipRuns() >= BigPartnership ? SituationLines.EndOfStand
            : IsCloseChase ? SituationLines.WicketInCloseChase
            : batsman is { RunsScored: 0, BallsFaced: 1 } ? SituationLines.FirstBall
            : batsman is { RunsScored: 0 } ? SituationLines.Duck
            : WicketsIn(7) == 2 ? SituationLines.TwoQuickly
            : null;
    }

    string[]? LinesForBoundary(MatchEvent ball)
    {
        int inARow = CountBoundariesInARow();
        int stand = PartnershipRuns();
        return Innings.Number == 2 && RunsNeeded <= 0 ? SituationLines.WinningHit
            : match.HasInningsEnded() ? null
            : inARow >= 3 ? SituationLines.ThreeInARow
            : Striker(ball)?.RunsScored is >= 44 and < 50 or >= 94 and < 100 ? SituationLines.NearFifty
            : RunsNeeded > 0 && BallsLeft <= LastOvers && RunsNeeded <= BallsLeft && RunsNeeded + ball.Runs > BallsLeft
                ? SituationLines.ChaseInSight
            : IsCloseChase && RunsNeeded > 1.5 * BallsLeft ? SituationLines.ChaseIsOn
            : Innings.Overs[^1].Runs >= DearOver ? SituationLines.DearOver
            : inARow == 2 ? SituationLines.TwoInARow
            : stand >= BigPartnership && (stand - ball.Runs) / BigPartnership < stand / BigPartnership
                ? SituationLines.Stand
            : BallsSinceBoundary() >= LongDrought ? SituationLines.Drought
            : null;
    }

    string[]? LinesForOrdinaryBall(MatchEvent ball) =>
        Innings.Number == 2 && RunsNeeded <= 0 ? SituationLines.WinningRun
        : match.HasInningsEnded() ? null
        : ball.Runs > 0 && Striker(ball) is { RunsScored: 49 or 99 } ? SituationLines.OneShort
        : ball.Runs > 0 && ball.Byes <= 0 && Striker(ball)?.RunsScored == ball.Runs ? SituationLines.OffTheMark
        : CountBack(one => one.Runs == 0) is 4 or 7 ? SituationLines.Pressure
        : IsCloseChase && BallsLeft <= 6 ? SituationLines.Tension
        : null;

    int WicketsIn(int last) => balls.TakeLast(last).Count(ball => ball.EventType == EventKind.Out);

    /// <summary>The number of boundaries in a row off the same bowler.</summary>
    int CountBoundariesInARow() =>
        CountBack(one => one is { EventType: EventKind.Runs, Runs: >= 4 } && one.BowlerId == balls[^1].BowlerId);

    int CountBack(Func<MatchEvent, bool> counts) => balls.Count - 1 - balls.FindLastIndex(ball => !counts(ball));

    /// <summary>The number of balls since the previous boundary, up to and including the latest ball.</summary>
    int BallsSinceBoundary() =>
        balls.SkipLast(1).Reverse().TakeWhile(ball => ball.Runs < 4).Count(ball => ball.IsBall()) + 1;

    PartnershipPlayer? PartnerOf(MatchEvent ball) =>
        Innings.Partnerships is not [.., var pair] ? null
        : pair.Player1.PlayerId == ball.BatsmanId ? pair.Player2
        : pair.Player1;

    int PartnershipRuns() => Innings.Partnerships is [.., var pair] ? pair.TotalRuns : 0;

    /// <summary>The number of balls at the end of a chase that the commentary treats as its last overs.</summary>
    int LastOvers => 6 * match.TotalOvers / 4;

    int BallsLeft => match.BallsLeft;

    int RunsNeeded => Innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 - Innings.TotalRuns : 0;

    bool IsCloseChase =>
        RunsNeeded > 0 && BallsLeft <= LastOvers && RunsNeeded <= 2.2 * BallsLeft && RunsNeeded > .5 * BallsLeft;

    [GeneratedRegex("{[a-z]+}")]
    private static partial Regex Slots { get; }

    string Fill(string line, MatchEvent ball, string fielder) => Slots.Replace(line, slot =>
        {
            string value = slot.Value switch
            {
                "{batsman}" => Striker(ball)?.GetLastName() ?? "",
                "{bowler}" => Innings.FindBowler(ball.BowlerId)?.GetLastName() ?? "",
                "{mate}" => Innings.FindBatsman(PartnerOf(ball)?.PlayerId ?? 0)?.GetLastName() ?? "",
                "{catcher}" => Innings.FindBowler(ball.CatcherId)?.GetLastName()
                    ?? (ball.CatcherName == "" ? "the fielder" : Player.GetLastName(ball.CatcherName)),
                "{place}" => fielder != "" ? fielder : Draw(OrdinaryBallLines.Places[RegionOf(ball)]),
                "{runs}" => $"{Striker(ball)?.RunsScored}",
                "{stand}" => $"{PartnershipRuns()}",
                "{over}" => $"{Innings.Overs[^1].Runs}",
                "{count}" => Count(ball),
                _ => $"{Span(ball)}",
            };
            bool beginsSentence = slot.Index == 0 || line[slot.Index - 2] is '.' or '!' or '?';
            return beginsSentence ? Format.Capitalized(value) : value;
        });

    /// <summary>
    /// After a wicket, the number of wickets in the last 12 balls; after a boundary, the number of boundaries in a row;
    /// otherwise, the number of dot balls in a row.
    /// </summary>
    string Count(MatchEvent ball) =>
        (
            ball.EventType == EventKind.Out ? WicketsIn(12)
            : ball.Runs >= 4 ? CountBoundariesInARow()
            : CountBack(one => one.Runs == 0)
        ) switch
        {
            3 => "Three",
            4 => "Four",
            5 => "Five",
            6 => "Six",
            7 => "Seven",
            var more => $"{more}",
        };

    /// <summary>
    /// After a wicket, the number of balls in which the latest wickets fell; otherwise, the number of balls since the
    /// previous boundary.
    /// </summary>
    int Span(MatchEvent ball)
    {
        if (ball.EventType != EventKind.Out)
            return BallsSinceBoundary();
        int wickets = Math.Max(2, WicketsIn(12));
        var fallen = balls.Index().Where(one => one.Item.EventType == EventKind.Out).TakeLast(wickets).ToArray();
        return balls.Skip(fallen[0].Index).Count(ball => ball.IsBall());
    }
}
