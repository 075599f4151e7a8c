namespace Vantrel.Bench;

/// <summary>A manager who looks where the fielders stand and what the others like, and plays to it.</summary>
static class Thinker
{
    const int Sectors = 6, Cells = 9, Fielders = 9;

    public static Bundle? Decide(Match match, MatchEvent question) => question.EventType switch
    {
        "BATSMAN_FIELD_SEGMENT_SELECTION" => Aim(match),
        "BOWLER_SELECTION" when !match.GetCurrentInnings().IsHomeTeam => Bowl(match, question),
        _ => null,
    };

    /// <summary>Where the bowler's usual ball suits him, and few fielders stand.</summary>
    static Bundle Aim(Match match)
    {
        int cell = Match.LikedCell(match.GetCurrentlyBowlingPlayersMatchBowlingRecords()!.PlayerId);
        return Bundle.CreateFromOneInt("selcted_sector_id", Enumerable.Range(0, Sectors).MaxBy(sector =>
            NewGamePlaySimulationMatchEngine.BoostOf(sector, cell) - (match.FieldersIn(sector) is var (inside, outside) ? inside + outside : 0)));
    }

    /// <summary>Balls that the batsman can't hit where he likes to, and the field on that side.</summary>
    static Bundle Bowl(Match match, MatchEvent question)
    {
        int bowler = question.DefaultChoiceData.GetInt("default_player_ids", -1);
        int liked = Match.LikedSector(match.GetOnStrikeBatsmanBattingRecord()?.PlayerId ?? 0);
        int cell = Enumerable.Range(0, Cells).MinBy(cell => NewGamePlaySimulationMatchEngine.BoostOf(liked, cell));
        var choice = new Bundle { IntVals = { ["selected_player_id"] = bowler }, IntListVals = { ["selected_pitch_grid_list"] = [.. Enumerable.Repeat(cell, 6)] } };
        var positions = Enumerable.Range(1, Match.LastPosition).OrderByDescending(position => Match.SectorOf(position) == liked).Take(Fielders);
        foreach (var (position, player) in positions.Zip(match.PlayingXiIds.Where(id => id != bowler).Skip(1))) choice.IntVals[$"{position}"] = player;
        return choice;
    }
}
