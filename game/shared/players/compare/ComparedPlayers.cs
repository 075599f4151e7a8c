namespace Vantrel.Game;

/// <summary>
/// Stores players on sale on this device, so that the manager can compare them with others. At most five are kept; when another one is added, those
/// older than a day are removed.
/// </summary>
sealed class ComparedPlayers(GameManager game)
{
    const string Key = "AuctionPlayerCompareList";
    const int Most = 5;
    const long Day = 24 * 60 * 60;

    long Now => game.Clock.UnixSeconds;

    /// <summary>The stored players, oldest entry first.</summary>
    public IEnumerable<Player> All => Read().Select(kept => kept.Player);

    List<AuctionPlayerCompareData> Read() => Json.TryFromJson<AuctionPlayerCompareList>(game.Preferences.GetString(Key))?.PlayersData ?? [];

    /// <returns>False if the player was stored already.</returns>
    public bool Add(Player player)
    {
        var kept = Read().Where(one => Now - one.PlayerAddedTime <= Day).ToList();
        if (kept.Exists(one => one.Player.Id == player.Id)) return false;
        kept.Add(new() { Player = player, PlayerAddedTime = Now });
        game.Preferences.SetString(Key, new AuctionPlayerCompareList { PlayersData = [.. kept.TakeLast(Most)] }.EncodeToJson());
        return true;
    }
}
