/*
 * Turns each button press into a chain of dialog, server request and refresh. Wire attaches the
 * handlers, which read the chosen player and trait at the press; that pair then serves the whole
 * chain, even if the selection changes meanwhile. Sending and forgetting end in Do, which shows
 * the server's message, while learning picks its dialog by price and ends in Finish, which shows a
 * popup.
 */
namespace Vantrel.Game;

/// <summary>Does what the buttons around a trait say, wherever it is shown: sends its player away, has him learn at once, or forget.</summary>
/// <param name="run">Starts a routine that ends with the page.</param>
/// <param name="ask">Null when the server has refused.</param>
/// <param name="changed">Shows the player anew.</param>
sealed class TraitDesk(GameManager game, Action<Func<Task>> run, Func<Address<ResponseDataModel>, Task<ResponseDataModel?>> ask, Action changed)
{
    /// <param name="chosen">Whom and what the buttons are about when they are pressed.</param>
    public void Wire(TraitActions actions, TraitStage stage, Func<(Player Player, SkillCharacteristics Trait)> chosen)
    {
        actions.JoinButton.Pressed = () => Send(chosen());
        actions.InstantButton.Pressed = () => Learn(chosen(), "Give instant Trait", trait => (trait.CanUseFreeWeeksAvailableForInstantCompletion, trait.CreditsForInstantCompletion, trait.FinanceForInstantCompletion));
        actions.FinishButton.Pressed = () => Learn(chosen(), "Finish Training", trait => (trait.HasCoolOffWeeksOfferLeft, trait.Credits, trait.Finance));
        actions.TournamentsButton.Pressed = () => game.Go(new ToTournaments());
        stage.RemoveButton.Pressed = () => Forget(chosen());
    }

    /// <summary>
    /// Returns at once, since the dialog is awaited inside the routine. The action runs only on a
    /// yes and can't be awaited, so callers with a request to make start another routine for it.
    /// </summary>
    void Ask(string title, string message, string yes, Action action, bool loses = false) => run(async () =>
    {
        if (await game.Dialogs.Confirms(title, message, yes, loses: loses)) action();
    });

    void Send((Player Player, SkillCharacteristics Trait) of) => Ask(
        "Join Elite Academy",
        "Are you sure you want to send your player to Elite Academy? Your player will NOT be available for any match during his training at Elite Academy.\n\n"
            + "Note: You can use Glintcoins to complete his training instantly.",
        "Yes", () => run(() => Do(ApiHelper.CheckAndEnterEliteAcademy(of.Trait.Id, of.Player.Id))));

    /// <summary>
    /// Serves both the instant and the finish button: they differ in title and price fields, but
    /// Finish sends the same request for either.
    /// </summary>
    void Learn((Player Player, SkillCharacteristics Trait) of, string title, Func<SkillCharacteristics, (bool Free, int Glintcoins, int Money)> priceOf)
    {
        var (player, trait) = of;
        var (free, glintcoins, money) = priceOf(trait);
        var manager = game.Manager;
        // The order matters: a free offer skips both balance checks, and a manager short of both
        // currencies hears only about Glintcoins. With 30 in hand and a price of 50, the message
        // says 20.
        if (free) Ask(title, "This will use your FREE Elite Academy weeks. The player will be immediately available to play matches.", "Yes", () => run(Finish));
        else if (manager.Credits < glintcoins)
            Ask(title, $"Oops! You're short of {glintcoins - manager.Credits:0.#} Glintcoins to go ahead with this.", "Buy Glintcoins", () => game.Go(new ToShop("player_characteristics", ToShop.Glintcoins)));
        else if (manager.CurrentBalance < money)
            game.Dialogs.Tell(
                title, $"Oops! You're short of {AppHelper.FormatNumber(money - manager.CurrentBalance)} Finance. You need to acquire some more money before you can do this task.", "OK");
        else
            Ask(title, $"This will cost {glintcoins} Glintcoins and {AppHelper.FormatNumber(money)} finance. The player will be immediately available to play matches.", "Yes",
                () => run(Finish));

        async Task Finish()
        {
            if (await ask(ApiHelper.FinishEliteAcademyTraining(trait.Id, player.Id)) == null) return;
            // Waits until the popup has been left before refreshing the page. Without any
            // sub-description, the percentage passed is 0.
            await game.Show(new TraitLearntPopup(player, trait, trait.CurrentSubDescription.FirstOrDefault()?.Value ?? 0) { Play = game.Audio.PlayOneShot }).Left();
            changed();
        }
    }

    /// <summary>
    /// The request names the trait by its removal id, not by the Id that the other requests send.
    /// </summary>
    void Forget((Player Player, SkillCharacteristics Trait) of) => Ask(
        "Characteristic Removal", $"Removing this Characteristic costs you {of.Trait.CreditsRequiredToRemoveCharacteristic} Vantrel Glintcoins.", "Yes",
        () => run(() => Do(ApiHelper.RemoveTraitData(of.Trait.RemovalCharacteristicTypeId, of.Player.Id))), loses: true);

    async Task Do(Address<ResponseDataModel> address)
    {
        // A refusal ends here, with neither toast nor refresh.
        if (await ask(address) is not { } answer) return;
        game.Dialogs.ShowToast(answer.Message ?? "");
        changed();
    }
}
