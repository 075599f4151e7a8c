namespace Vantrel.Server;

/// <summary>Somebody has made so many thousand runs for one club, or taken so many hundred wickets.</summary>
sealed class Milestones(World world) : Reporter(world)
{
    const int Runs = 3000, Wickets = 300;

    public override int Topic => ForumTopics.Records;

    public override Remarks Own { get; } = new(
        ["All of them for us. Thank you!", "And every single one has counted."],
        ["I'd need a longer scorecard for all that.", "Somebody has to do the work."],
        ["There are players, and there is him.", "Name one of yours who has done that."],
        ["And there's more to come!", "How many more?! All of them!"]);

    public override IEnumerable<Story> Find(Edition today)
    {
        var played = today.Matches.SelectMany(match => new[] { match.HomeId, match.AwayId }).Select(ClubOf);
        foreach (var player in played.SelectMany(club => club.PlayerIds).Select(id => World.Cricketers[id]))
        {
            if (player.Season.Matches == 0 || player.Loan != null) continue;
            var earlier = World.PlayerBooks.Find(player.Id)?.Seasons.FindAll(season => season.ClubId == player.ClubId);
            if (earlier == null) continue;
            int runs = earlier.Sum(season => season.Figures.Runs), wickets = earlier.Sum(season => season.Figures.Wickets);
            // whoever has passed one this season has been told of already, or wasn't worth it then
            int thousands = (runs + player.Season.Runs) / Runs, hundreds = (wickets + player.Season.Wickets) / Wickets;
            var club = ClubOf(player.ClubId);
            if (thousands > runs / Runs)
                yield return new(
                    $"runs {player.Id} {thousands}", 36 + 9 * thousands, club,
                    $"{player.Name}: {Format.Number(thousands * Runs)} runs for one club",
                    $"He is {AgeOf(player)}, and has made them all for {club.Name}.");
            if (hundreds > wickets / Wickets)
                yield return new(
                    $"wickets {player.Id} {hundreds}", 36 + 11 * hundreds, club,
                    $"{player.Name}: {Format.Number(hundreds * Wickets)} wickets for one club",
                    $"He is {AgeOf(player)}, and has taken them all for {club.Name}.");
        }
    }
}
