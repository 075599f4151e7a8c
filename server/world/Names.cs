namespace Vantrel.Server;

/// <summary>What managers and clubs are called: no two alike, and computer managers give way to others.</summary>
sealed class Names(World world)
{
    public string ForManager(RegionData region)
    {
        while (true)
        {
            string name = PlayerNames.getRandomPlayerName(region.id, world.Dice);
            if (AppHelper.validateUserName(name) == "" && Manager(name) == null) return name;
        }
    }

    public string ForClub(RegionData region)
    {
        string town = Capitals.returnCapitalName(region.name, region.country_id);
        while (true)
        {
            string name = AppHelper.getTeamNameSuggestion(town, world.Dice);
            // of "St. George's" only the first word is taken
            if (name.IndexOf(' ') < 3) town = Places.Country(region.country_id).name;
            else if (Club(name) == null) return name;
        }
    }

    /// <summary>Cleans a name that a manager has chosen for himself, and makes sure that he can have it.</summary>
    /// <param name="owner">Who may keep it; null for a newcomer.</param>
    public string TakeForManager(string chosen, Manager? owner)
    {
        string name = AppHelper.removeInvalidChars(chosen).Trim();
        if (AppHelper.validateUserName(name) is var fault and not "") throw new Refusal(fault, "USER_NAME_REFUSED");
        if (Manager(name) is { } other && other != owner)
        {
            if (!other.IsComputer) throw new Refusal($"There is already a manager called {other.Name}. Please choose another name!", "USER_NAME_REFUSED");
            world.Managers.Change(other).Name = ForManager(Home(world.Clubs[other.ClubId]));
        }
        return name;
    }

    /// <summary>The same for the name of a club.</summary>
    public string TakeForClub(string chosen, Club? owner)
    {
        string name = AppHelper.removeInvalidChars(chosen).Trim();
        if (AppHelper.validateTeamName(name) is var fault and not "") throw new Refusal(fault, "TEAM_NAME_REFUSED");
        if (Club(name) is { } other && other != owner)
        {
            if (world.IsManaged(other.id)) throw new Refusal($"There is already a team called {other.Name}. Please choose another name!", "TEAM_NAME_REFUSED");
            world.Clubs.Change(other).Name = ForClub(Home(other));
        }
        return name;
    }

    Manager? Manager(string name) => world.Managers.FirstOrDefault(manager => Same(manager.Name, name));

    Club? Club(string name) => world.Clubs.FirstOrDefault(club => Same(club.Name, name));

    static bool Same(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase);

    static RegionData Home(Club club) => Places.Region(club.CountryId, club.RegionId, club.Region)!;
}
