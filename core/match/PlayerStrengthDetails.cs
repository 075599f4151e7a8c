using System.Globalization;

namespace Vantrel.Core;

/// <summary>
/// A player's statistics and current strength in a match, with the boosts that he receives. Boosts are percentages; 0
/// means none.
/// </summary>
public sealed class PlayerStrengthDetails
{
    const int MaxBattingTraits = 3;
    const int MaxBowlingTraits = 5;

    public string Name = "";

    /// <summary>A batsman's runs and balls, or a bowler's wickets and runs.</summary>
    public string Runs = "";

    /// <summary>The player's stars, including all boosts. A batsman's stars depend on the current bowler.</summary>
    public float Stars;

    /// <summary>The type of bowler that a batsman faces: "Seam" or "Spin". Empty for a bowler.</summary>
    public string Against = "";
    public List<TraitEffect> Traits = [];
    public int TeamBoostPercentage;
    public int NewBall;
    public int PitchBoost;
    public int MatchBoost;

    /// <summary>Empty while there is no powerplay.</summary>
    public string Powerplay = "";

    /// <summary>In stars.</summary>
    public int ElixirBoost;
    public int FormBoost;
    public int FitnessBoost;
    public int LeftRightBoost;
    public int Fours;
    public int Sixes;
    public string StrikeRate = "";
    public string Overs = "";
    public string Economy = "";

    /// <summary>Empty for a bowler.</summary>
    public List<int> RunsScoredPerFieldSegment = [];

    public static PlayerStrengthDetails OfBatsman(MatchViewPage page, MatchBattingRecord batsman)
    {
        var match = page.Match;
        var innings = match.GetCurrentInnings();
        int preparationBoost = PreparationBoostOf(page, isHomeTeam: innings.IsHomeTeam);
        return new()
        {
            Name = batsman.DisplayName(innings.CaptainId, innings.WicketKeeperId),
            Runs = $"{batsman.RunsScored} ({batsman.BallsFaced})",
            Stars = match.GetDisplayedStars(batsman.CurrentStars),
            Against = match.CurrentBowler?.GetBowlingStyleShortForm() ?? "",
            Fours = batsman.Fours,
            Sixes = batsman.Sixes,
            StrikeRate = batsman.BallsFaced == 0 ? "0" : FormatShort(100f * batsman.RunsScored / batsman.BallsFaced),
            RunsScoredPerFieldSegment = batsman.RunsScoredPerFieldSegment,
            // during the match, the boost for good preparation is part of the boost for form
            FormBoost = batsman.FormBoost - preparationBoost,
            FitnessBoost = batsman.FitnessBoost,
            PitchBoost = match.Type == Match.Aimed ? 0 : batsman.BattingPitchBoost,
            ElixirBoost = batsman.ElixirBoost,
            Powerplay = innings.IsPowerplay ? "+1 star" : "",
            MatchBoost = preparationBoost,
            TeamBoostPercentage = FindBattingTeamBoost(match.Events, innings.Number),
            Traits = [.. FindBattingTraits(match.Events, batsman.PlayerId).Take(MaxBattingTraits)],
        };
    }

    public static PlayerStrengthDetails OfBowler(MatchViewPage page, MatchBowlingRecord bowler)
    {
        var match = page.Match;
        var innings = match.GetCurrentInnings();
        int preparationBoost = PreparationBoostOf(page, isHomeTeam: !innings.IsHomeTeam);
        // in matches in which every ball is aimed, the pitch and the new ball have no effect
        bool hasConditions = match.Type != Match.Aimed;
        int newBall = innings.GetNewBallAdvantage(bowler.BowlerType, match.IsFiveOverMatch);

        var latest = match.Events.LastOrDefault();
        var traits = latest?.BowlerId == bowler.PlayerId ? latest.Traits?.Bowling : null;
        return new()
        {
            Name = bowler.PlayerName,
            Runs = bowler.Figures,
            Stars = match.GetDisplayedStars(bowler.CurrentStars),
            StrikeRate = bowler.Wickets == 0 ? "-" : FormatShort((float)bowler.BallsBowled / bowler.Wickets),
            Overs = Format.Overs(bowler.BallsBowled),
            Economy = bowler.BallsBowled == 0 ? "0" : FormatShort(6f * bowler.RunsConceded / bowler.BallsBowled),
            // during the match, the boost for good preparation is part of the boost for form
            FormBoost = bowler.FormBoost - preparationBoost,
            FitnessBoost = bowler.FitnessBoost,
            PitchBoost = hasConditions ? bowler.BowlingPitchBoost : 0,
            NewBall = hasConditions ? newBall : 0,
            MatchBoost = preparationBoost,
            LeftRightBoost = -(latest?.LeftRightEffect ?? 0),
            TeamBoostPercentage = Math.Max(0, latest?.TeamBoost?.Bowling.BoostPercentage ?? 0),
            Traits = [.. (traits ?? []).Take(MaxBowlingTraits)],
        };
    }

    /// <summary>Omits trailing zeros, because there is little space.</summary>
    static string FormatShort(float rate) => Rounding.ToHundredths(rate).ToString(CultureInfo.InvariantCulture);

    static int PreparationBoostOf(MatchViewPage page, bool isHomeTeam) =>
        isHomeTeam ? page.HomeTeamPreparationBoost : page.AwayTeamPreparationBoost;

    /// <summary>
    /// The batting side's team boost in percent; 0 if it has none. A team boost lasts until an event contains another
    /// one.
    /// </summary>
    static int FindBattingTeamBoost(List<MatchEvent> events, int inningsNumber)
    {
        var boosted = events.FindLast(step =>
            step.InningsNumber == inningsNumber && step.TeamBoost is { Batting.BoostPercentage: > 0 }
        );
        return boosted?.TeamBoost?.Batting.BoostPercentage ?? 0;
    }

    /// <summary>
    /// The traits that last helped a batsman. If the latest event is a wicket, only the traits that affected that ball
    /// are returned.
    /// </summary>
    static List<TraitEffect> FindBattingTraits(List<MatchEvent> events, int batsmanId)
    {
        bool isAfterWicket = events is [.., { EventType: EventKind.Out }];
        var relevantEvents = isAfterWicket ? events[^1..] : events;
        var helped = relevantEvents.FindLast(step =>
            step.BatsmanId == batsmanId && step.Traits is { Batting.Count: > 0 }
        );
        return helped?.Traits?.Batting ?? [];
    }
}
