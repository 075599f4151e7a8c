namespace Vantrel.Server;

/// <summary>Renames clubs, also in stored matches and records, so that all pages show the same name.</summary>
sealed class ClubRenaming(World world)
{
    public void Rename(Club club, string name)
    {
        string before = club.Name;
        string ground = Stadiums.NameOf(club);
        if (name == before)
            return;
        world.Clubs.Edit(club).Name = name;
        foreach (var match in world.MatchesOf(club.Id).Where(match => match.Status != MatchStatus.Future))
        {
            RenameIn(match.Id);
            if (match.Status == MatchStatus.Live)
                world.ClubMatches.DropCache(match);
            if (match.WinnerId == club.Id)
                world.Matches.Edit(match).Result = WithNewName(match.Result);
        }
        foreach (var match in world.FiveOvers.Where(match => match.HomeId == club.Id || match.AwayId == club.Id))
        {
            RenameIn(match.Id);
            world.FiveOvers.Edit(match);
            foreach (var innings in match.Innings.Where(innings => innings.TeamId == club.Id))
                innings.TeamName = WithNewName(innings.TeamName);
            if (match.WinnerId != club.Id)
                continue;
            match.Result = WithNewName(match.Result);
            foreach (var reason in match.LossReasons)
                reason.Text = WithNewName(reason.Text);
        }
        foreach (var book in world.ClubBooks)
        foreach (var record in book.Records.Where(record => record.Opponent == before))
        {
            world.ClubBooks.Edit(book);
            record.Opponent = name;
        }

        // renames the club in the stored match, so that replays show the new name
        void RenameIn(int matchId)
        {
            if (world.PlayedMatches.Find(matchId) is not { } kept)
                return;
            var beginning = kept.LoadBeginning();
            var match = beginning.Match;
            if (match.HomeTeamId == club.Id)
                match.HomeTeamName = WithNewName(match.HomeTeamName);
            if (match.AwayTeamId == club.Id)
                match.AwayTeamName = WithNewName(match.AwayTeamName);
            if (match.StadiumName == ground)
                match.StadiumName = Stadiums.NameOf(club);
            world.PlayedMatches.Edit(kept).Beginning = CompressedJson.Write(beginning);
        }

        // only replace the name at the beginning: the text may go on, for example with the number of a team or with how
        // the match was won
        string WithNewName(string text) =>
            text.StartsWith(before, StringComparison.Ordinal) ? name + text[before.Length..] : text;
    }
}

sealed partial class World
{
    public ClubRenaming ClubRenaming => field ??= Component<ClubRenaming>();
}
