namespace Vantrel.Server;

/// <summary>Renames clubs, also in stored matches and records, so that all pages show the same name.</summary>
sealed class ClubRenaming(World world)
{
    public void Rename(Club club, string name)
    {
        string oldName = club.Name;
        string oldStadium = Stadiums.NameOf(club);
        if (name == oldName)
            return;
        world.Clubs.Edit(club).Name = name;
        RenameInClubMatches(club, oldName, oldStadium);
        RenameInFiveOvers(club, oldName, oldStadium);
        RenameInRecords(club, oldName);
    }

    void RenameInClubMatches(Club club, string oldName, string oldStadium)
    {
        foreach (var match in world.MatchesOf(club.Id).Where(match => match.Status != MatchStatus.Future))
        {
            RenameInReplay(match.Id, club, oldName, oldStadium);
            if (match.Status == MatchStatus.Live)
                world.ClubMatches.DropCache(match);
            if (match.WinnerId == club.Id)
                world.Matches.Edit(match).Result = ReplaceName(match.Result, oldName, club.Name);
        }
    }

    void RenameInFiveOvers(Club club, string oldName, string oldStadium)
    {
        foreach (var match in world.FiveOvers.Where(match => match.HomeId == club.Id || match.AwayId == club.Id))
        {
            RenameInReplay(match.Id, club, oldName, oldStadium);
            world.FiveOvers.Edit(match);
            foreach (var innings in match.Innings.Where(innings => innings.TeamId == club.Id))
                innings.TeamName = ReplaceName(innings.TeamName, oldName, club.Name);
            if (match.WinnerId != club.Id)
                continue;
            match.Result = ReplaceName(match.Result, oldName, club.Name);
            // the reasons for a defeat only name the winner
            foreach (var reason in match.LossReasons)
                reason.Text = ReplaceName(reason.Text, oldName, club.Name);
        }
    }

    /// <summary>Renames a club in the records that others have set against it.</summary>
    void RenameInRecords(Club club, string oldName)
    {
        foreach (var book in world.ClubBooks)
        foreach (var record in book.Records.Where(record => record.Opponent == oldName))
        {
            world.ClubBooks.Edit(book);
            record.Opponent = club.Name;
        }
    }

    /// <summary>Renames a club in a stored match, so that replays show the new name.</summary>
    void RenameInReplay(int matchId, Club club, string oldName, string oldStadium)
    {
        if (world.PlayedMatches.Find(matchId) is not { } playedMatch)
            return;
        var beginning = playedMatch.LoadBeginning();
        var match = beginning.Match;
        if (match.HomeTeamId == club.Id)
            match.HomeTeamName = ReplaceName(match.HomeTeamName, oldName, club.Name);
        if (match.AwayTeamId == club.Id)
            match.AwayTeamName = ReplaceName(match.AwayTeamName, oldName, club.Name);
        if (match.StadiumName == oldStadium)
            match.StadiumName = Stadiums.NameOf(club);
        world.PlayedMatches.Edit(playedMatch).Beginning = CompressedJson.Write(beginning);
    }

    /// <summary>
    /// Replaces a name only at the beginning of a text. The text may go on, for example with the number of a team or
    /// with how the match was won.
    /// </summary>
    static string ReplaceName(string text, string oldName, string newName) =>
        text.StartsWith(oldName, StringComparison.Ordinal) ? newName + text[oldName.Length..] : text;
}

sealed partial class World
{
    public ClubRenaming ClubRenaming => field ??= Component<ClubRenaming>();
}
