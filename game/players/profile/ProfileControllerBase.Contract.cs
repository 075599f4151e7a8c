/*
 * Lets a club sell, rename, renumber, move or fire its own player. Each action checks first
 * whether it is possible, and only then opens a popup or asks for confirmation. Sell, SaveName and
 * ChooseNumber pass their popup and request to SendAndClose, while ChangeRegion and FirePlayer
 * handle the answer themselves and leave the page. The popups hold what the manager has entered or
 * selected, and the handlers read it from them when a button is pressed.
 */
namespace Vantrel.Game;

/// <summary>
/// The actions that are only available to a player's own club, such as selling, renaming or firing him.
/// </summary>
public abstract partial class ProfileControllerBase<TView>
{
    const int TeamFeatureGroupId = 4;

    /// <summary>The price for which the club could sell the player now.</summary>
    long CurrentPrice => Profile.LowerPrice > 0 ? Profile.LowerPrice : Player.RecommendedPrice;

    protected void OfferForSale()
    {
        if (IsForSale)
        {
            OpenAuction();
            return;
        }
        var view = Show(new SellView());
        // The popup gets CurrentPrice, which may be the lower price, but Sell checks the entered
        // amount against RecommendedPrice.
        view.Show(Profile, CurrentPrice);
        view.KeepButton.Pressed = view.ClosePopup;
        view.SellButton.Pressed = () => Run(() => Sell(view));
    }

    /// <summary>
    /// Each early return leaves the popup open with its contents, so the manager can correct the
    /// amount or change his mind.
    /// </summary>
    async Task Sell(SellView view)
    {
        if (WarnIfEmpty(view.Price, "Please enter an amount!"))
            return;
        // The result is ignored because a failed parse sets the price to 0, also when the number
        // is too large for a long. The check below then decides about 0.
        _ = long.TryParse(view.Price.Text, out long price);
        string whyNotSell = Refusals.WhyNotSellFor(price, Player.RecommendedPrice);
        if (whyNotSell != "")
        {
            Game.Dialogs.ShowToast(whyNotSell);
            return;
        }
        // SelectedDuration is a position in AuctionHoursOptions, so the popup has to list the
        // durations in the same order as the profile.
        int hours = Profile.AuctionHoursOptions[view.SelectedDuration].Value;
        string question = $"Are you sure you want to put this player up for sale for {Format.Number(price)}?";
        if (await Game.Dialogs.Confirm("Sell", question, no: "Cancel", loses: true))
            await SendAndClose(view, ApiHelper.StartAuction(Args.Id, price, hours));
    }

    protected void OpenAuction() => Game.Go(new ToPlayerAuction(Args.Id));

    protected void Rename()
    {
        if (!Profile.CanBeRenamed)
        {
            Game.Dialogs.ShowToast(Refusals.RenameNotAllowed);
            return;
        }
        // Comes before the popup, so that nobody enters a name he can't pay for.
        bool hasEnoughGlintcoins = Game.CheckGlintcoins(
            Profile.GlintcoinsToRename,
            "PLAYER_RENAME_FAILED_INSUFFICIENT_GLINTCOINS",
            "Rename_player_buy_button"
        );
        if (!hasEnoughGlintcoins)
            return;
        var view = Show(new RenameView());
        view.Show(Player, Profile.GlintcoinsToRename, Profile.RenameNote);
        view.SaveButton.Pressed = () => SaveName(view);
    }

    /// <summary>
    /// Stops at the first empty field, so the last name is checked only once there is a first name.
    /// </summary>
    void SaveName(RenameView view)
    {
        if (WarnIfEmpty(view.FirstName, "Please enter a first name!"))
            return;
        if (WarnIfEmpty(view.LastName, "Please enter a last name!"))
            return;
        Run(() => SendAndClose(view, ApiHelper.RenamePlayer(Args.Id, view.FirstName.Text, view.LastName.Text)));
    }

    protected void ChooseNumber()
    {
        if (!CheckMembership("CORVY_JERSEY_NO_CLICKED", TeamFeatureGroupId, "jersey_number"))
            return;
        var view = Show(new ShirtNumberView());
        view.Show(Player);
        view.SaveButton.Pressed = () =>
            Run(() => SendAndClose(view, ApiHelper.UpdateShirtNumber(Args.Id, view.SelectedNumber)));
    }

    protected void ChooseColours()
    {
        if (CheckMembership("CORVY_JERSEY_COLOR_CLICKED", TeamFeatureGroupId, "jersey_color"))
            Game.Go(new ToPressOffice());
    }

    protected async Task ChooseRegion()
    {
        if (await Request(ApiHelper.GetPlayerRegionChangeData(Args.Id)) is not { } offer)
            return;
        // This has to be ruled out before the popup opens. A price of -1 would otherwise reach
        // MoveOrOfferGlintcoins, where even a balance of 0 is enough for it.
        bool hasAlreadyMoved = offer.GlintcoinsRequired == -1;
        if (hasAlreadyMoved)
        {
            Game.Dialogs.ShowMessage("New home", "He has already moved, and players can only move once.");
            return;
        }
        var view = Show(new PlayerRegionView());
        // Fills the list of countries, which is empty until then. SelectedCountry and
        // SelectedRegion would fail on the empty list, so this must precede the handlers and
        // UpdateMoveButton.
        view.Show(Player, offer);
        view.Countries.Changed += _ =>
        {
            // The old position means nothing in another country, so a region is drawn at random as
            // a starting point. The button is updated explicitly afterwards, whether or not
            // setting the region in code raises Region.Changed.
            view.ShowRegions(Game.Dice.Next(0, view.SelectedCountry.Regions.Count));
            UpdateMoveButton(view);
        };
        view.Region.Changed += _ => UpdateMoveButton(view);
        view.MoveButton.Pressed = () => MoveOrOfferGlintcoins(view, offer.GlintcoinsRequired);
        // Sets the first state of the button: it is disabled if the popup has opened at the
        // player's present region.
        UpdateMoveButton(view);
    }

    /// <summary>
    /// Compares ids and not positions, because the same position in another country is a different
    /// region.
    /// </summary>
    void UpdateMoveButton(PlayerRegionView view) =>
        view.MoveButton.SetEnabled(view.SelectedRegion.Id != Player.RegionId, Refusals.PlayerAlreadyThere);

    /// <summary>
    /// Takes two presses to reach the shop. With a price of 50 and a balance of 30, the first press
    /// shows the toast and relabels the button, and the second opens the shop. When the popup is
    /// shown again, its OnShown offers the move once more, and a balance of 80 then leads to
    /// ChangeRegion.
    /// </summary>
    void MoveOrOfferGlintcoins(PlayerRegionView view, int price)
    {
        if (Game.Manager.Glintcoins >= price)
            Run(() => ChangeRegion(view, view.SelectedRegion.Id));
        else if (view.OffersGlintcoins)
            Game.Go(new ToGlintcoins("PlayerProfile"));
        else
        {
            Game.Dialogs.ShowToast("Not enough Glintcoins");
            view.OffersGlintcoins = true;
        }
    }

    async Task ChangeRegion(PlayerRegionView view, int regionId)
    {
        // The popup closes only after an answer, so a failed request leaves the selection in place
        // for another try.
        if (await Request(ApiHelper.ChangeRegion(Args.Id, regionId)) is not { } answer)
            return;
        view.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        Game.Go(new ToHome());
    }

    protected async Task FirePlayer()
    {
        // Selling is suggested only if there is a price above 0 and the profile gives no reason
        // against a sale, so the question never points to a way that is closed.
        bool canSell = CurrentPrice > 0 && Profile.WhyNotSell == "";
        string alternative = canSell ? $"\nYou could try to sell him for {Format.Money(CurrentPrice)} instead." : "";
        string question = $"Are you sure you want to fire {Player.Name}? This action cannot be undone.{alternative}";
        if (!await Game.Dialogs.Confirm("Fire", question, no: "Cancel", loses: true))
            return;
        if (await Request(ApiHelper.FirePlayer(Args.Id)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        // keep this page out of the history, because the player has been fired
        Game.Go(new ToSquad { DontAddLastPageToStack = true });
    }
}
