namespace Vantrel.Game;

/// <summary>
/// Stores players on sale in the preferences, so that the manager can compare them with others later. At most five are
/// kept. Adding a player removes those stored more than a day ago.
/// </summary>
sealed class ComparedPlayers(GameManager game)
{
    const string Key = "AuctionPlayerCompareList";
    const int MaxPlayers = 5;
    const long SecondsPerDay = 24 * 60 * 60;

    long Now => game.Clock.UnixSeconds;

    /// <summary>The stored players, oldest entry first.</summary>
    public IEnumerable<Player> All => LoadPlayers().Select(stored => stored.Player);

    List<PlayerToCompare> LoadPlayers() =>
        Json.TryFromJson<PlayerComparison>(game.Preferences.GetString(Key))?.Players ?? [];

    /// <returns>False if the player was stored already.</returns>
    public bool Add(Player player)
    {
        var recent = LoadPlayers().Where(stored => Now - stored.AddedAt <= SecondsPerDay).ToList();
        if (recent.Exists(stored => stored.Player.Id == player.Id))
            return false;
        recent.Add(new() { Player = player, AddedAt = Now });
        var comparison = new PlayerComparison { Players = [.. recent.TakeLast(MaxPlayers)] };
        game.Preferences.SetString(Key, comparison.EncodeToJson());
        return true;
    }
}
