namespace Vantrel.Game;

/// <summary>
/// The actions that are only available to a player's own club, such as selling, renaming or firing him.
/// </summary>
public abstract partial class ProfileControllerBase<TView>
{
    protected void OfferForSale()
    {
        if (Profile.Auction.Id > 0)
        {
            OpenAuction();
            return;
        }
        var sale = Show(new SellView());
        int duration = Math.Max(
            0,
            Profile.AuctionHoursOptions.FindIndex(option => $"{option.Value}" == Profile.DefaultAuctionHours)
        );
        sale.Show(
            Player,
            (Profile.LowerPrice, Profile.WhyLowerPrice),
            Profile.WhoCantBuy,
            Profile.ShowSoldPlayerCount ? Profile.SoldPlayerCount : null
        );
        sale.ShowDurations(
            [.. Profile.AuctionHoursOptions.Select(option => option.Key)],
            [Profile.AgentFeeFor24Hours, Profile.AgentFeeFor48Hours, Profile.AgentFeeFor72Hours],
            duration
        );
        sale.DurationChosen = chosen => duration = chosen;
        sale.KeepButton.Pressed = sale.ClosePopup;
        sale.SellButton.Pressed = () =>
            Run(async () =>
            {
                if (WarnIfEmpty(sale.Price, "Please enter an amount!"))
                    return;
                _ = long.TryParse(sale.Price.Text, out long price);
                if (Refusals.WhyNotSellFor(price, Player.RecommendedPrice) is not "" and var whyNot)
                {
                    Game.Dialogs.ShowToast(whyNot);
                    return;
                }
                int hours = Profile.AuctionHoursOptions[duration].Value;
                string question = $"Are you sure you want to put this player up for sale for {Format.Number(price)}?";
                if (await Game.Dialogs.Confirm("Sell", question, no: "Cancel", loses: true))
                    await SendAndClose(sale, ApiHelper.StartAuction(Args.Id, price, hours));
            });
    }

    protected void OpenAuction() => Game.Go(new ToPlayerAuction(Args.Id));

    protected void Rename()
    {
        if (!Profile.CanBeRenamed)
        {
            Game.Dialogs.ShowToast(Refusals.RenameNotAllowed);
            return;
        }
        if (
            !Game.CheckGlintcoins(
                Profile.GlintcoinsToRename,
                "PLAYER_RENAME_FAILED_INSUFFICIENT_GLINTCOINS",
                "Rename_player_buy_button"
            )
        )
            return;
        var names = Show(new RenameView());
        names.Show(Player, Profile.GlintcoinsToRename, Profile.RenameNote);
        names.SaveButton.Pressed = () =>
        {
            if (
                WarnIfEmpty(names.FirstName, "Please enter a first name!")
                || WarnIfEmpty(names.LastName, "Please enter a last name!")
            )
                return;
            Run(() => SendAndClose(names, ApiHelper.RenamePlayer(Args.Id, names.FirstName.Text, names.LastName.Text)));
        };
    }

    protected void ChooseNumber()
    {
        if (!CheckMembership("CORVY_JERSEY_NO_CLICKED", 4, "jersey_number"))
            return;
        var numbers = Show(new ShirtNumberView());
        numbers.Show(Player);
        numbers.SaveButton.Pressed = () =>
            Run(() => SendAndClose(numbers, ApiHelper.UpdateShirtNumber(Args.Id, numbers.SelectedNumber)));
    }

    protected void ChooseColours()
    {
        if (CheckMembership("CORVY_JERSEY_COLOR_CLICKED", 4, "jersey_color"))
            Game.Go(new ToPressOffice());
    }

    protected async Task ChooseRegion()
    {
        if (await Request(ApiHelper.GetPlayerRegionChangeData(Args.Id)) is not { } offer)
            return;
        if (offer.GlintcoinsRequired == -1)
        {
            Game.Dialogs.ShowMessage("New home", "He has already moved, and players can only move once.");
            return;
        }
        var countries = offer.Countries;
        var view = Show(new PlayerRegionView());
        int own = Math.Max(0, countries.FindIndex(country => country.Name == Player.Country));
        int chosen = own;
        view.Show(Player, [.. countries.Select(country => country.Name)], own, offer.GlintcoinsRequired);
        view.Countries.Changed += country =>
        {
            chosen = country;
            ShowRegions(Game.Dice.Next(0, countries[country].Regions.Count));
        };
        view.Region.Changed += _ => UpdateMoveButton();
        ShowRegions(Math.Max(0, countries[own].Regions.FindIndex(region => region.Id == Player.RegionId)));
        view.MoveButton.Pressed = () =>
        {
            if (Game.Manager.Glintcoins >= offer.GlintcoinsRequired)
                Run(() => ChangeRegion(view, Region().Id));
            else if (view.OffersGlintcoins)
                Game.Go(new ToGlintcoins("PlayerProfile"));
            else
            {
                Game.Dialogs.ShowToast("Not enough Glintcoins");
                view.OffersGlintcoins = true;
            }
        };

        void ShowRegions(int region)
        {
            view.ShowRegions([.. countries[chosen].Regions.Select(region => region.Name)], region);
            UpdateMoveButton();
        }

        RegionData Region() => countries[chosen].Regions[Math.Max(0, view.Region.SelectedIndex)];

        void UpdateMoveButton() =>
            view.MoveButton.SetEnabled(Region().Id != Player.RegionId, Refusals.PlayerAlreadyThere);
    }

    async Task ChangeRegion(PlayerRegionView view, int region)
    {
        if (await Request(ApiHelper.ChangeRegion(Args.Id, region)) is not { } answer)
            return;
        view.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        Game.Go(new ToHome());
    }

    protected async Task FirePlayer()
    {
        long price = Profile.LowerPrice > 0 ? Profile.LowerPrice : Player.RecommendedPrice;
        string loss = price > 0 ? $"\nYou could try to sell him for {Format.Money(price)} instead." : "";
        string question = $"Are you sure you want to fire {Player.Name}? This action cannot be undone.{loss}";
        if (!await Game.Dialogs.Confirm("Fire", question, no: "Cancel", loses: true))
            return;
        if (await Request(ApiHelper.FirePlayer(Args.Id)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        // keep this page out of the history, because the player has been fired
        Game.Go(new ToSquad { DontAddLastPageToStack = true });
    }
}
