namespace Vantrel.Game;

/// <summary>
/// Opens kits that the manager has won or bought, and shows their cards. The contents already belong to the manager by
/// then.
/// </summary>
static class KitOpening
{
    const string AdviceKey = "first_victory_kit_collected";
    const string UnseenKitKey = "unseen_kit_contents";
    const int KitsWithAdvice = 3;
    const int LastLevelWithAdvice = 5;

    /// <summary>
    /// The message that covers the page while a kit is being requested. It keeps the manager from leaving before they
    /// have seen the contents.
    /// </summary>
    public const string OpeningMessage = "Opening your kit...";

    /// <summary>The key of the lesson on the coach's page that explains what coach cards do.</summary>
    public const string CoachLessonKey = "ftue_reached_pc_page";

    public static Task OpenKit(this GameManager game, KitRewards rewards, KitTier tier = KitTier.Gold) =>
        game.OpenKit(new KitContents { Kit = rewards, Tier = (int)tier });

    /// <summary>Shows the contents of a kit again if the game was closed before the manager had seen them.</summary>
    public static void ShowUnseenKit(this GameManager game)
    {
        if (Json.TryFromJson<KitContents>(game.Preferences.GetString(UnseenKitKey)) is { } contents)
            game.Run(() => game.OpenKit(contents));
    }

    /// <summary>Opens a kit, and waits until the manager has seen what is in it.</summary>
    /// <param name="coaches">Whether to explain coach cards to new managers afterwards, if the kit contains
    /// any.</param>
    public static async Task OpenKit(
        this GameManager game,
        KitContents contents,
        Action<KitOpeningView>? prepare = null,
        bool coaches = true
    )
    {
        game.Preferences.SetString(UnseenKitKey, contents.EncodeToJson());
        game.Audio.EnableMusic(false);
        var kit = new KitOpeningView(contents.ListPrizes(), (KitTier)contents.Tier, game.Manager)
        {
            AllAtOnce = contents.AllAtOnce,
            PlaySound = game.Audio.PlayOneShot,
            LogEvent = game.Events.LogForNewManager,
        };
        prepare?.Invoke(kit);
        game.Show(kit);
        // a routine of the game, because a link may lead away from the page that has opened the kit
        game.Run(async () =>
        {
            await kit.UntilClosed();
            game.Preferences.SetString(UnseenKitKey, "");
            game.Audio.EnableMusic(true);
        });
        await kit.UntilClosed();
        if (coaches && contents.Kit.CoachCards.Count > 0)
            game.ExplainCoachCards();
    }

    /// <summary>
    /// Shows new managers what coach cards are for. If the coach's page is already open, it is updated instead.
    /// </summary>
    public static void ExplainCoachCards(this GameManager game)
    {
        if (game.Page is { Route: ToPersonalCoach } coach)
        {
            coach.Resume();
            return;
        }
        // don't interrupt one of the club's matches, because the cards can wait
        bool isMatchOn = game.Home.Data is { SecondsSinceMatchStart: >= 0 };
        if (isMatchOn)
            return;
        // experienced managers only get advice if they have asked for all hints again
        bool canHaveAdvice = game.Manager.ManagerLevel <= LastLevelWithAdvice || game.SeenHints.AreRepeated;
        bool needsAdvice = canHaveAdvice && game.SeenHints.TryAdd(AdviceKey, times: KitsWithAdvice);
        if (!needsAdvice)
            return;
        game.Events.LogForNewManager("FTUE_AFTER_KIT_COLLECT_VESSI");
        string text = game.SeenHints.Has(CoachLessonKey)
            ? "More coach cards! Who gets better this time?"
            : "The kit has given us coach cards! Let's use them to boost our players' skills.";
        game.Assistant.Advise(new("", text, "Let's Go!", Mood.Happy), () => game.Go(new ToPersonalCoach()));
    }
}
