namespace Vantrel.Game;

/// <summary>Where every reward ends: the kit that was won opens, and its cards are seen. All that is in it has been booked already.</summary>
static class KitOpening
{
    const string FirstKits = "first_victory_kit_collected", Unseen = "unseen_kit_contents";
    const int KitsWithAdvice = 3, LastLevelWithAdvice = 5;

    /// <summary>Said over the pages while a kit is on its way: whoever left meanwhile would never see what was in it.</summary>
    public const string OnItsWay = "Opening your kit...";

    /// <summary>The lesson on the coach page that explains what his cards do.</summary>
    public const string CoachTold = "ftue_reached_pc_page";

    static Advice CoachCards(bool isFirst) => new("", isFirst
        ? "This kit has given us Personal Coach cards! Let's use them to boost our players' skills."
        : "More coach cards! Who gets better this time?", "Let's Go!", Mood.Happy);

    public static Task OpenKit(this GameManager game, ChestRewardsData rewards, Tier tier = Tier.Gold) =>
        game.OpenKit(new KitContents { Kit = rewards, Tier = (int)tier });

    /// <summary>Shows once more what was in a kit whose opening was cut off with the program.</summary>
    public static void ShowUnseenKit(this GameManager game)
    {
        if (Json.TryFromJson<KitContents>(game.Preferences.GetString(Unseen)) is { } contents) game.Run(() => game.OpenKit(contents));
    }

    /// <summary>Opens a kit, and waits until the manager has seen what is in it.</summary>
    /// <param name="coaches">If there are coach cards in it, new managers are shown what they are for.</param>
    public static async Task OpenKit(this GameManager game, KitContents contents, Action<KitOpeningView>? prepare = null, bool coaches = true)
    {
        game.Preferences.SetString(Unseen, contents.EncodeToJson());
        game.Audio.RunBgMusic(false);
        var kit = new KitOpeningView(contents.Prizes(), (Tier)contents.Tier, game.Manager)
        {
            AllAtOnce = contents.AllAtOnce, Play = game.Audio.PlayOneShot, Log = game.Events.LogNewUser,
        };
        prepare?.Invoke(kit);
        await game.Show(kit).Left();
        game.Preferences.SetString(Unseen, "");
        game.Audio.RunBgMusic(true);
        if (coaches && contents.Kit.PccRewards.Count > 0) game.ShowCoach();
    }

    /// <summary>New managers are shown what coach cards are for. Who is with the coach already finds the new ones there.</summary>
    public static void ShowCoach(this GameManager game)
    {
        if (game.Page is { Way: ToPersonalCoach } coach)
        {
            coach.ShowAgain();
            return;
        }
        // his club plays: the cards can wait
        if (game.Home.Data is { MatchOnFor: >= 0 }) return;
        if (game.Manager.ManagerLevel > LastLevelWithAdvice && !game.Told.IsWanted || !game.Told.IsFirst(FirstKits, KitsWithAdvice)) return;
        game.Events.LogNewUser("FTUE_AFTER_KIT_COLLECT_VESSI");
        game.Assistant.Advise(CoachCards(!game.Told.Has(CoachTold)), () => game.Go(new ToPersonalCoach()));
    }
}
