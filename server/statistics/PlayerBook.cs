namespace Vantrel.Server;

/// <summary>
/// A player's league statistics, stored under the player's ID. Those for his current club in the current season are in
/// <see cref="Cricketer.Season"/> instead. After he has left the game, the book is kept for as long as pages list its
/// seasons.
/// </summary>
sealed class PlayerBook : Entity
{
    public string Name = "";

    /// <summary>
    /// The entries with season 0 come first: each is the total for one club from all seasons that are no longer listed
    /// separately.
    /// </summary>
    public List<SeasonFigures> Seasons = [];
}

/// <summary>A player's statistics for one club in one season.</summary>
sealed class SeasonFigures
{
    public int Season,
        LeagueId,
        ClubId;
    public Figures Figures = new();

    /// <summary>Whether this is the total from all seasons that are no longer listed separately.</summary>
    public bool IsTotal => Season == 0;
}

sealed partial class World
{
    public Table<PlayerBook> PlayerBooks => field ??= Table<PlayerBook>();
}
