namespace Vantrel.Server;

/// <summary>A player's statistics for a club.</summary>
readonly record struct Performance(int PlayerId, string Name, int ClubId, Figures Figures);

/// <summary>
/// Keeps the league statistics of players: this season's in <see cref="Cricketer"/>, earlier ones in
/// <see cref="PlayerBook"/>.
/// </summary>
sealed class Statistics(World world)
{
    /// <summary>The number of earlier seasons that are listed separately.</summary>
    public const int SeasonsListed = 5;

    /// <summary>
    /// The season that a club's league is in. A league of newcomers can still be in the previous one.
    /// </summary>
    public int SeasonOf(Club? club) => world.Leagues.Find(club?.LeagueId ?? 0)?.Season ?? world.Calendar.Season;

    /// <summary>Returns the statistics of everybody who has played in a league in a season.</summary>
    public IEnumerable<Performance> CollectFigures(ClubLeague league, int season)
    {
        var stored = StoredSeasons(kept => kept.Season == season && kept.LeagueId == league.Id);
        if (season != league.Season)
            return Merge(stored);
        var current = league.Table.SelectMany(standing => OfCurrentPlayers(world.Clubs[standing.ClubId]));
        return Merge(current.Concat(stored));
    }

    /// <summary>
    /// Returns the statistics of everybody who has played for a club in a season, including players who have left
    /// since.
    /// </summary>
    /// <param name="isCurrentSeason">Whether this is the current season.</param>
    public IEnumerable<Performance> CollectFigures(Club club, int season, bool isCurrentSeason)
    {
        var stored = StoredSeasons(kept => kept.Season == season && kept.ClubId == club.Id);
        return Merge(isCurrentSeason ? OfCurrentPlayers(club).Concat(stored) : stored);
    }

    /// <summary>Merges the entries of a player who has left a club and come back in the same season.</summary>
    static IEnumerable<Performance> Merge(IEnumerable<Performance> all) =>
        all.GroupBy(
            performance => (performance.PlayerId, performance.ClubId),
            (_, parts) => parts.First() with { Figures = Figures.Sum(parts.Select(part => part.Figures)) }
        );

    /// <summary>Returns the statistics of a club's current players for this season.</summary>
    public IEnumerable<Performance> OfCurrentPlayers(Club club) =>
        from id in club.PlayerIds
        let player = world.Cricketers[id]
        where player.Season.Matches > 0
        select new Performance(id, player.Name, club.Id, player.Season);

    /// <summary>
    /// Returns a player's statistics for his club this season. He may have played for it in two leagues, because
    /// newcomers begin in the qualifiers, or may have left it and come back.
    /// </summary>
    public Figures FiguresThisSeason(Cricketer player)
    {
        if (world.PlayerBooks.Find(player.Id) is not { } book)
            return player.Season;
        int season = SeasonOf(world.Clubs.Find(player.ClubId));
        var stored = book.Seasons.FindAll(kept => kept.Season == season && kept.ClubId == player.ClubId);
        return stored.Count == 0
            ? player.Season
            : Figures.Sum(stored.Select(kept => kept.Figures).Append(player.Season));
    }

    IEnumerable<Performance> StoredSeasons(Func<SeasonFigures, bool> isWanted) =>
        from book in world.PlayerBooks
        from season in book.Seasons
        where isWanted(season)
        select new Performance(book.Id, book.Name, season.ClubId, season.Figures);

    /// <summary>
    /// Adds a match to a player's statistics. It counts for the given club, even if the player left during the match.
    /// </summary>
    public void AddMatch(int playerId, string name, int clubId, ClubLeague league, Figures played)
    {
        if (world.Cricketers.Find(playerId) is { } player && player.ClubId == clubId)
        {
            world.Cricketers.Edit(player).Season.Add(played);
            return;
        }
        var seasons = world.PlayerBooks.Edit(GetOrCreateBook(playerId, name)).Seasons;
        var season = seasons.Find(kept => kept.Season == league.Season && kept.ClubId == clubId);
        if (season == null)
        {
            season = new()
            {
                Season = league.Season,
                LeagueId = league.Id,
                ClubId = clubId,
            };
            seasons.Add(season);
        }
        season.Figures.Add(played);
    }

    PlayerBook GetOrCreateBook(int playerId, string name) =>
        world.PlayerBooks.Find(playerId) ?? world.PlayerBooks.Add(new() { Id = playerId, Name = name });

    /// <summary>Ends the season for all players in a league.</summary>
    public void StoreSeason(ClubLeague league)
    {
        foreach (var standing in league.Table)
        foreach (int id in world.Clubs[standing.ClubId].PlayerIds)
            StoreSeason(world.Cricketers[id], league);
    }

    /// <summary>
    /// Moves a player's statistics for this season to his <see cref="PlayerBook"/>. Called when the season ends, or
    /// when he changes clubs.
    /// </summary>
    public void StoreSeason(Cricketer player, ClubLeague league)
    {
        if (player.Season.Matches == 0)
            return;
        var book = world.PlayerBooks.Edit(GetOrCreateBook(player.Id, player.Name));
        book.Seasons.Add(
            new()
            {
                Season = league.Season,
                LeagueId = league.Id,
                ClubId = player.ClubId,
                Figures = player.Season,
            }
        );
        world.Cricketers.Edit(player).Season = new();
    }

    /// <summary>
    /// Merges seasons that are too old to be listed separately into one total for each club. If a former player's book
    /// contains nothing else, it is deleted.
    /// </summary>
    public void MergeBefore(int season)
    {
        foreach (var book in world.PlayerBooks.ToList())
        {
            foreach (var old in book.Seasons.FindAll(IsOld))
                AddToTotal(old, world.PlayerBooks.Edit(book));
            bool hasLeftGame = world.Cricketers.Find(book.Id) == null;
            if (hasLeftGame && book.Seasons.TrueForAll(kept => kept.IsTotal))
            {
                world.ClubRecords.AddFormerPlayer(book);
                world.PlayerBooks.Remove(book);
            }
        }

        bool IsOld(SeasonFigures kept) => !kept.IsTotal && kept.Season < season;
    }

    static void AddToTotal(SeasonFigures season, PlayerBook book)
    {
        book.Seasons.Remove(season);
        var total = book.Seasons.Find(kept => kept.IsTotal && kept.ClubId == season.ClubId);
        if (total == null)
        {
            total = new() { ClubId = season.ClubId };
            book.Seasons.Insert(0, total);
        }
        total.Figures.Add(season.Figures);
    }
}

sealed partial class World
{
    public Statistics Statistics => field ??= Component<Statistics>();
}
