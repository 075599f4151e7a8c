namespace Vantrel.Game;

/// <summary>Players on sale whom the manager keeps on this device, to compare them with others: the latest five of a day.</summary>
sealed class ComparedPlayers(GameManager game)
{
    const string Key = "AuctionPlayerCompareList";
    const int Most = 5;
    const long Day = 24 * 60 * 60;

    long Now => game.Clock.UnixSeconds;

    /// <summary>Whoever was kept first stands first.</summary>
    public IEnumerable<Player> All => Read().Select(kept => kept.Player);

    List<AuctionPlayerCompareData> Read() => Json.TryFromJson<AuctionPlayerCompareList>(game.Preferences.GetString(Key))?.PlayersData ?? [];

    /// <returns>Whether he is new there.</returns>
    public bool Add(Player player)
    {
        var kept = Read().Where(one => Now - one.PlayerAddedTime <= Day).ToList();
        if (kept.Exists(one => one.Player.Id == player.Id)) return false;
        kept.Add(new() { Player = player, PlayerAddedTime = Now });
        game.Preferences.SetString(Key, new AuctionPlayerCompareList { PlayersData = [.. kept.TakeLast(Most)] }.EncodeToJson());
        return true;
    }
}
