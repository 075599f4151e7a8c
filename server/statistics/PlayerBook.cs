namespace Vantrel.Server;

/// <summary>
/// What a player has done in the leagues before the present season, under his own id. It outlives him while people still
/// ask for the seasons that he took part in.
/// </summary>
sealed class PlayerBook : Entity
{
    public string Name = "";

    /// <summary>Those with the number 0 first: they hold what he did for a club before the seasons that are told one by one.</summary>
    public List<SeasonFigures> Seasons = [];
}

/// <summary>What a player has done for one club in a season of its league.</summary>
sealed class SeasonFigures
{
    public int Season, LeagueId, ClubId;
    public Figures Figures = new();
}

sealed partial class World
{
    public Table<PlayerBook> PlayerBooks => field ??= Table<PlayerBook>();
}
