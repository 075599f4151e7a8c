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
        int expectedCell = Match.GetFavouriteCell(match.CurrentBowler!.PlayerId);
        int bestSector = Enumerable.Range(0, Sectors).MaxBy(RateSector);
        return new Shot(bestSector, TakesPowerplay: false).ToAnswer();

        int RateSector(int sector)
        {
            var (inside, outside) = match.FieldersIn(sector) ?? (0, 0);
            return AimedMatchEngine.BoostOf(sector, expectedCell) - inside - outside;
        }
    }

    /// <summary>
    /// Chooses balls that are hard to hit into the batsman's favourite sector, and places fielders in that sector
    /// first.
    /// </summary>
    static NamedValues ChooseOver(Match match, MatchEvent question)
    {
        int bowlerId = OverPlan.ReadProposal(question).BowlerId;
        int favouriteSector = Match.GetFavouriteSector(match.Striker?.PlayerId ?? 0);
        int bestCell = Enumerable.Range(0, Cells).MinBy(cell => AimedMatchEngine.BoostOf(favouriteSector, cell));
        var positions = Enumerable
            .Range(1, Match.LastPosition)
            .OrderByDescending(position => Match.SectorOf(position) == favouriteSector)
            .Take(Fielders);
        // the first player who doesn't bowl keeps wicket
        var fielderIds = match.SelectedPlayerIds.Where(id => id != bowlerId).Skip(1);
        var plan = new OverPlan(bowlerId, [.. Enumerable.Repeat(bestCell, Match.BallsPerOver)])
        {
            Field = fielderIds.Zip(positions).ToDictionary(),
        };
        return plan.ToAnswer();
    }
}
