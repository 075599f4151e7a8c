namespace Vantrel.Server;

/// <summary>A manager can take his club into another league of the last division, once, while a season is young. He begins there at the end of the table.</summary>
sealed class LeagueSwitches(World world)
{
    const int RoundsOfAWeek = 7;

    /// <summary>Null when the club can go there.</summary>
    public string? WhyNot(Club club, ClubLeague league) =>
        league.Id == club.LeagueId ? "This is our own league."
        : world.Leagues.Find(club.LeagueId) is not { Division: Pyramid.Divisions } || league.Division != Pyramid.Divisions
            ? $"Clubs can choose their league in Division {AppHelper.NumberToRoman(Pyramid.Divisions)} only."
        : league.RoundsPlayed >= RoundsOfAWeek ? "Leagues can be changed in the first week of a season."
        : club.LastSwitch == league.Season ? "We have changed our league in this season already."
        : Leaving(league) == null ? "Every place of this league is taken."
        : null;

    public string Explain(ClubLeague league) =>
        $"We would take the place of {Leaving(league)!.Name} in League {league.Name}, with their points. This can be done once a season.";

    public void Switch(Club club, ClubLeague league)
    {
        if (WhyNot(club, league) is { } reason) throw new Refusal(reason);
        world.Clubs.Change(club).LastSwitch = league.Season;
        world.LeaguePlaces.Swap(club, Leaving(league)!);
    }

    Club? Leaving(ClubLeague league) => world.LeaguePlaces.Free(league).LastOrDefault();
}

sealed partial class World
{
    public LeagueSwitches LeagueSwitches => field ??= Part<LeagueSwitches>();
}
