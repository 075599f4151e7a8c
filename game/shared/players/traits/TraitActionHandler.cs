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
        PlayerTraitTree Tree => Trait.IsForBatting() ? Trees.Batting : Trees.Bowling;

        /// <summary>The warning that the trait doesn't suit the player, or empty if it does.</summary>
        public string Warning => Tree.HasSkillMismatch ? $"{Tree.SkillMismatchMessage}\n\n" : "";

        /// <summary>
        /// The titles of all traits that the player loses if this one is removed, since a trait of the second tier
        /// depends on that of the first.
        /// </summary>
        public string LostTraits
        {
            get
            {
                var dependentTrait = Trait.Tier == 1 ? Tree.Tier2.Find(other => other.GetLearntLevel() > 0) : null;
                return dependentTrait == null ? Trait.Title : $"{Trait.Title} and {dependentTrait.Title}";
            }
        }
    }

    /// <summary>What a player can learn at once, and what it costs.</summary>
    /// <param name="Title">The title of the dialogs about the purchase.</param>
    /// <param name="IsFree">Whether the manager pays with free academy weeks.</param>
    readonly record struct Purchase(string Title, bool IsFree, int Glintcoins, int Money);

    GameManager Game => page.Game;

    /// <param name="getSubject">Returns the selected trait and its player. Called when a button is pressed.</param>
    public void Wire(TraitButtons actions, TraitStage stage, Func<Subject> getSubject)
    {
        actions.JoinButton.Pressed = () => Start(SendToAcademy);
        actions.InstantButton.Pressed = () => Start(LearnNow);
        actions.FinishButton.Pressed = () => Start(Finish);
        actions.TournamentsButton.Pressed = () => actions.Go(new ToTournaments());
        stage.RemoveButton.Pressed = () => Start(RemoveTrait);

        void Start(Func<Subject, Task> action)
        {
            // the assistant's hand may still be pointing at the button for the academy
            Game.Assistant.StopPointing();
            page.Run(() => action(getSubject()));
        }
    }

    async Task SendToAcademy(Subject subject)
    {
        bool needsConfirmation = !SkipsConfirmation || subject.Warning != "";
        if (needsConfirmation)
        {
            string question =
                subject.Warning
                + "Are you sure you want to send your player to the Elite Academy? "
                + "Your player will NOT be available for any match during his training at the Elite Academy.\n\n"
                + "Note: You can use Glintcoins to complete his training instantly.";
            if (!await Game.Dialogs.Confirm("Join the Elite Academy", question))
                return;
        }
        var request = ApiHelper.SendToAcademy(subject.Trait.Id, subject.Player.Id);
        await SendRequest(subject.Player, request, "Entering the academy...");
    }

    async Task LearnNow(Subject subject)
    {
        var purchase = new Purchase(
            "Instant trait",
            subject.Trait.CanUseFreeWeeksForInstantTrait,
            subject.Trait.GlintcoinsForInstantTrait,
            subject.Trait.MoneyForInstantTrait
        );
        await BuyTrait(subject, purchase, step =>
        {
            if (step == "LACKING_CREDITS_CLICKED")
                Game.Events.LogSalesEvent("PLAYER_ELITE_FINISH_LACKING_CREDITS_CLICKED_INSUFFICIENT_GLINTCOINS");
        });
    }

    async Task Finish(Subject subject)
    {
        var purchase = new Purchase(
            "Finish training",
            subject.Trait.CanUseFreeWeeksToFinish,
            subject.Trait.GlintcoinsToFinish,
            subject.Trait.MoneyToFinish
        );
        await BuyTrait(subject, purchase, step => Game.Events.LogSalesEvent($"ELITE_FINISH_{step}"));
    }

    /// <param name="log">Logs what the manager is offered, and how they respond.</param>
    async Task BuyTrait(Subject subject, Purchase purchase, Action<string> log)
    {
        bool canPay = purchase.IsFree || await CheckFunds(purchase, log);
        if (!canPay || !await ConfirmPurchase(subject, purchase, log))
            return;

        var player = subject.Player;
        var trait = subject.Trait;
        var request = ApiHelper.LearnTraitNow(trait.Id, player.Id, trait.Level);
        if (await page.Request(request, "Finishing...", OnRefused) is not { } learnt)
        {
            // the player may have learnt the trait even if the response was lost
            Game.Server.RefreshSubscribers();
            return;
        }
        int percentBefore = trait.CurrentEffects.FirstOrDefault()?.Value ?? 0;
        var celebration = new TraitLearntPopup(player, trait, percentBefore) { PlaySound = Game.Audio.PlayOneShot };
        await Game.Show(celebration).UntilClosed();
        changed(player);
        await page.OfferToPlay(player, learnt.Role);
    }

    /// <summary>Returns whether the manager can afford a purchase. If not, tells them what is missing.</summary>
    async Task<bool> CheckFunds(Purchase purchase, Action<string> log)
    {
        if (Game.Manager.Glintcoins < purchase.Glintcoins)
        {
            await OfferGlintcoins(purchase, log);
            return false;
        }
        if (Game.Manager.Money >= purchase.Money)
            return true;
        log("LACKING_FINANCE_CLICKED");
        string missing = Format.Number(purchase.Money - Game.Manager.Money);
        string message = $"Oops! You're {missing} short. You need to acquire some more money before you can do this.";
        Game.Dialogs.ShowMessage(purchase.Title, message, "OK");
        return false;
    }

    async Task OfferGlintcoins(Purchase purchase, Action<string> log)
    {
        log("LACKING_CREDITS_CLICKED");
        int missingCount = (int)Math.Ceiling(purchase.Glintcoins - Game.Manager.Glintcoins);
        string missing = Quantity.Of(missingCount, "Glintcoin");
        string message = $"Oops! You're {missing} short. Let's get some Glintcoins and finish the training early.";
        bool buys = await Game.Dialogs.Confirm(purchase.Title, message, "Buy Glintcoins", "Not now");
        log(buys ? "BUY_CREDITS_CLICKED" : "BUY_CREDITS_DISMISSED");
        if (buys)
            Game.OpenGlintcoinsShop("player_characteristics");
    }

    async Task<bool> ConfirmPurchase(Subject subject, Purchase purchase, Action<string> log)
    {
        int freeWeeks = (int)Math.Ceiling((1 - subject.Trait.Progress) * subject.Trait.WeeksToLearn);
        string question = subject.Trait.IsBeingLearnt ? "Complete the trait training now? " : "";
        string price = purchase.IsFree
            ? $"This will use {Quantity.Of(freeWeeks, "free academy week")}."
            : $"This will cost {Quantity.Of(purchase.Glintcoins, "Glintcoin")} and {Format.Number(purchase.Money)} of club money.";
        string message =
            $"{subject.Warning}{question}{price} The player will be immediately available to play matches.";

        // "SUCCESS" only means that the manager can pay
        string eventPrefix = purchase.IsFree ? "FREE" : "SUCCESS";
        log($"{eventPrefix}_CLICKED");
        bool agrees = await Game.Dialogs.Confirm(purchase.Title, message);
        log(agrees ? $"{eventPrefix}_POSITIVE_CLICKED" : $"{eventPrefix}_NEGATIVE_CLICKED");
        return agrees;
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
        if (!Game.CheckGlintcoins(price, "ELITE_REMOVE_LACKING_CREDITS_CLICKED", "Characteristic_Removal"))
            return;
        string question = $"He'll forget {subject.LostTraits}. This costs {Quantity.Of(price, "Glintcoin")}.";
        if (!await Game.Dialogs.Confirm("Remove trait", question, loses: true))
            return;
        var request = ApiHelper.RemoveTrait(subject.Trait.RemovalId, subject.Player.Id);
        await SendRequest(subject.Player, request, "Removing trait...");
    }

    async Task SendRequest(Player player, ApiRequest<ApiResponse> request, string loading)
    {
        if (await page.Request(request, loading) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        changed(player);
    }
}
