namespace Vantrel.Game;

/// <summary>
/// Handles the buttons for a trait on any page: sends the player to the academy, buys the trait at once, or removes it.
/// </summary>
/// <param name="changed">Called after a change, to update the player on the page. By then the page may show another
/// player, or none.</param>
sealed class TraitActionHandler(BaseController page, Action<Player> changed)
{
    /// <summary>
    /// Whether to send players to the academy without confirmation if the trait suits them. For pages that are only
    /// about the academy.
    /// </summary>
    public bool SkipsConfirmation { get; init; }

    /// <summary>The trait that the buttons refer to, and the player who has it or could learn it.</summary>
    /// <param name="Trees">The two trees of traits, one of which contains the trait.</param>
    public readonly record struct Subject(Player Player, PlayerTrait Trait, TraitTreesData Trees)
    {
        PlayerTraitTree Tree => Trait.TreeType == "batting" ? Trees.Batting : Trees.Bowling;

        /// <summary>The warning that the trait doesn't suit the player, or empty if it does.</summary>
        public string Warning => Tree.HasSkillMismatch ? $"{Tree.SkillMismatchMessage}\n\n" : "";

        /// <summary>
        /// The titles of all traits that the player loses if this one is removed, since a trait of the second tier
        /// depends on that of the first.
        /// </summary>
        public string LostTraits =>
            Trait.Tier == 1 && Tree.Tier2.Find(above => above.LearntLevel() > 0) is { } above
                ? $"{Trait.Title} and {above.Title}"
                : Trait.Title;
    }

    GameManager Game => page.Game;

    /// <param name="getSubject">Returns the selected trait and its player. Called when a button is pressed.</param>
    public void Wire(TraitButtons actions, TraitStage stage, Func<Subject> getSubject)
    {
        actions.JoinButton.Pressed = Decide(SendToAcademy);
        actions.InstantButton.Pressed = Decide(LearnNow);
        actions.FinishButton.Pressed = Decide(Finish);
        actions.TournamentsButton.Pressed = () => actions.Go(new ToTournaments());
        stage.RemoveButton.Pressed = Decide(RemoveTrait);

        // also hides the assistant's hand, which may still be pointing at the button for the academy
        Action Decide(Func<Subject, Task> action) =>
            () =>
            {
                Game.Assistant.StopPointing();
                page.Run(() => action(getSubject()));
            };
    }

    async Task SendToAcademy(Subject subject)
    {
        string question =
            subject.Warning
            + "Are you sure you want to send your player to the Elite Academy? Your player will NOT be available for any match during his training at the "
            + "Elite Academy.\n\nNote: You can use Glintcoins to complete his training instantly.";
        if (
            SkipsConfirmation && subject.Warning == ""
            || await Game.Dialogs.Confirm("Join the Elite Academy", question)
        )
            await SendRequest(
                subject.Player,
                ApiHelper.SendToAcademy(subject.Trait.Id, subject.Player.Id),
                "Entering the academy..."
            );
    }

    Task LearnNow(Subject subject) =>
        BuyTrait(
            subject,
            "Instant trait",
            subject.Trait.CanUseFreeWeeksForInstantTrait,
            subject.Trait.GlintcoinsForInstantTrait,
            subject.Trait.MoneyForInstantTrait,
            step =>
            {
                if (step == "LACKING_CREDITS_CLICKED")
                    Game.Events.LogPurchase("PLAYER_ELITE_FINISH_LACKING_CREDITS_CLICKED_INSUFFICIENT_GLINTCOINS");
            }
        );

    Task Finish(Subject subject) =>
        BuyTrait(
            subject,
            "Finish training",
            subject.Trait.CanUseFreeWeeksToFinish,
            subject.Trait.GlintcoinsToFinish,
            subject.Trait.MoneyToFinish,
            step => Game.Events.LogPurchase($"ELITE_FINISH_{step}")
        );

    /// <param name="log">Logs what the manager is offered, and how they respond.</param>
    async Task BuyTrait(Subject subject, string title, bool isFree, int glintcoins, int money, Action<string> log)
    {
        const string AtOnce = "The player will be immediately available to play matches.";
        var manager = Game.Manager;
        if (!isFree && manager.Glintcoins < glintcoins)
        {
            log("LACKING_CREDITS_CLICKED");
            string missing = Quantity.Of((int)Math.Ceiling(glintcoins - manager.Glintcoins), "Glintcoin");
            string message = $"Oops! You're {missing} short. Let's get some Glintcoins and finish the training early.";
            bool buys = await Game.Dialogs.Confirm(title, message, "Buy Glintcoins", "Not now");
            log(buys ? "BUY_CREDITS_CLICKED" : "BUY_CREDITS_DISMISSED");
            if (buys)
                Game.OpenGlintcoinsShop("player_characteristics");
            return;
        }
        if (!isFree && manager.Money < money)
        {
            log("LACKING_FINANCE_CLICKED");
            Game.Dialogs.ShowMessage(
                title,
                $"Oops! You're {Format.Number(money - manager.Money)} short. You need to acquire some more money before you can do this.",
                "OK"
            );
            return;
        }
        int freeWeeks = (int)Math.Ceiling((1 - subject.Trait.Progress) * subject.Trait.WeeksToLearn);
        string eventPrefix = isFree ? "FREE" : "SUCCESS";
        string asks = subject.Trait.IsBeingLearnt ? "Complete the trait training now? " : "";
        string price = isFree
            ? $"This will use {Quantity.Of(freeWeeks, "free academy week")}."
            : $"This will cost {Quantity.Of(glintcoins, "Glintcoin")} and {Format.Number(money)} of club money.";
        log($"{eventPrefix}_CLICKED");
        bool agrees = await Game.Dialogs.Confirm(title, $"{subject.Warning}{asks}{price} {AtOnce}");
        log($"{eventPrefix}_{(agrees ? "POSITIVE" : "NEGATIVE")}_CLICKED");
        if (
            !agrees
            || await page.Request(
                ApiHelper.LearnTraitNow(subject.Trait.Id, subject.Player.Id, subject.Trait.Level),
                "Finishing...",
                OnRefused
            ) == null
        )
            return;
        await Game.Show(
                new TraitLearntPopup(
                    subject.Player,
                    subject.Trait,
                    subject.Trait.CurrentEffects.FirstOrDefault()?.Value ?? 0
                )
                {
                    PlaySound = Game.Audio.PlayOneShot,
                }
            )
            .UntilClosed();
        changed(subject.Player);
    }

    /// <summary>
    /// Shows why the server refused a request. If the manager has too few Glintcoins, offers to go to the shop.
    /// </summary>
    void OnRefused(ApiResponse answer) =>
        Game.OfferGlintcoins(
            answer,
            "ELITE_FINISH_LACKING_CREDITS_CLICKED",
            "ELITE_ACADEMY_NOT_ENOUGH_CREDITS_TO_FINISH_TRAINING"
        );

    async Task RemoveTrait(Subject subject)
    {
        int price = subject.Trait.GlintcoinsToRemove;
        string question = $"He'll forget {subject.LostTraits}. This costs {Quantity.Of(price, "Glintcoin")}.";
        if (
            Game.CheckGlintcoins(price, "ELITE_REMOVE_LACKING_CREDITS_CLICKED", "Characteristic_Removal")
            && await Game.Dialogs.Confirm("Remove trait", question, loses: true)
        )
            await SendRequest(
                subject.Player,
                ApiHelper.RemoveTrait(subject.Trait.RemovalId, subject.Player.Id),
                "Removing trait..."
            );
    }

    async Task SendRequest(Player player, ApiRequest<ApiResponse> request, string loading)
    {
        if (await page.Request(request, loading) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        changed(player);
    }
}
