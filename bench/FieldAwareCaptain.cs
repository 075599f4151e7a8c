namespace Vantrel.Bench;

/// <summary>
/// Simulates a manager who considers where the fielders stand, and which balls and shots the opponents prefer.
/// </summary>
static class FieldAwareCaptain
{
    const int Sectors = 6;
    const int Cells = 9;
    const int Fielders = 9;

    public static NamedValues? Decide(Match match, MatchEvent question) =>
        question.EventType switch
        {
            EventKind.ChooseShot => ChooseShot(match),
            EventKind.ChooseBowler when !match.GetCurrentInnings().IsHomeTeam => ChooseOver(match, question),
            _ => null,
        };

    /// <summary>
    /// Aims at a sector that has few fielders, and into which the bowler's usual ball is easy to hit.
    /// </summary>
    static NamedValues ChooseShot(Match match)
    {
        int cell = Match.FavouriteCell(match.CurrentBowler!.PlayerId);
        return new Shot(
            Enumerable
                .Range(0, Sectors)
                .MaxBy(sector =>
                    AimedMatchEngine.BoostOf(sector, cell)
                    - (match.FieldersIn(sector) is var (inside, outside) ? inside + outside : 0)
                ),
            TakesPowerplay: false
        ).ToAnswer();
    }

    /// <summary>
    /// Chooses balls that are hard to hit into the batsman's favourite sector, and places fielders in that sector
    /// first.
    /// </summary>
    static NamedValues ChooseOver(Match match, MatchEvent question)
    {
        int bowler = OverPlan.ReadProposal(question).BowlerId;
        int liked = Match.FavouriteSector(match.Striker?.PlayerId ?? 0);
        int cell = Enumerable.Range(0, Cells).MinBy(cell => AimedMatchEngine.BoostOf(liked, cell));
        var positions = Enumerable
            .Range(1, Match.LastPosition)
            .OrderByDescending(position => Match.SectorOf(position) == liked)
            .Take(Fielders);
        return new OverPlan(bowler, [.. Enumerable.Repeat(cell, 6)])
        {
            Field = match.SelectedPlayerIds.Where(id => id != bowler).Skip(1).Zip(positions).ToDictionary(),
        }.ToAnswer();
    }
}
