/*
 * Carries out what a club can do with its own player, from the first check to the request. Sell,
 * Rename and ChooseNumber open a popup and hand its request to Finish, which closes the popup and
 * reloads the page once there is an answer. ChooseHome and Fire end elsewhere: after a successful
 * request the manager is sent to another page. The handlers of a popup share local variables of
 * the method that opened it, such as the chosen duration or country.
 */
namespace Vantrel.Game;

/// <summary>The actions that only a player's own club has: selling, renaming or firing him, for instance.</summary>
public abstract partial class ProfileController<TView>
{
    protected void Sell()
    {
        // A player who is already in a transfer can't be listed again, so his auction is opened
        // instead.
        if (Profile.ActiveTransfer.Id > 0)
        {
            ShowAuction();
            return;
        }
        var sale = Show(new SellView());
        // FindIndex gives -1 if the default isn't among the options, and Max turns that into the
        // first one. With the values 24, 48 and 72, a default of "48" gives 1, and "36" gives 0.
        int duration = Math.Max(0, Profile.DurationHrsOptions.FindIndex(option => $"{option.Value}" == Profile.DefaultDurationHrs));
        sale.Show(
            Player, (Profile.LowerPrice, Profile.WhyLowerPrice), Profile.WhoCantBuy, Profile.ShowPlayersSoldCount ? Profile.CountOfPlayersSold : null);
        sale.ShowDurations(
            [.. Profile.DurationHrsOptions.Select(option => option.Key)], [Profile.AgentFeeMsg24, Profile.AgentFeeMsg48, Profile.AgentFeeMsg72], duration);
        // The sell handler below captures the same variable, so it uses the latest choice and not
        // the one from when the popup was opened.
        sale.DurationChosen = chosen => duration = chosen;
        sale.KeepButton.Pressed = sale.Leave;
        sale.SellButton.Pressed = () => Run(async () =>
        {
            if (IsMissing(sale.Price, "Please Enter Amount!")) return;
            // Text that isn't a whole number, or is too large for a long, leaves the price at 0,
            // and the check below then judges that 0.
            _ = long.TryParse(sale.Price.Text, out long price);
            if (Refusals.PriceIsWrong(price, Player.RecommendedPrice) is not "" and var whyNot)
            {
                Game.Dialogs.ShowToast(whyNot);
                return;
            }
            int hours = Profile.DurationHrsOptions[duration].Value;
            string question = $"Are you sure you want to list this player for sale for {Format.Number(price)}?";
            if (await Game.Dialogs.Confirms("Sell", question, no: "Cancel", loses: true))
                await Finish(sale, ApiHelper.SubmitSell(Args.Id, price, hours));
        });
    }

    protected void ShowAuction() => Game.Go(new ToPlayerAuction(Args.Id));

    protected void Rename()
    {
        if (!Profile.CanBeRenamed)
        {
            Game.Dialogs.ShowToast(Refusals.KeepsHisName);
            return;
        }
        // Checked before the popup opens, so a manager who can't pay doesn't type a name first.
        if (!Game.HasGlintcoins(Profile.RenameCreditsCost, "PLAYER_RENAME_FAILED_INSUFFICIENT_GLINTCOINS", "Rename_player_buy_button")) return;
        var names = Show(new RenameView());
        names.Show(Player, Profile.RenameCreditsCost, Profile.RenameCreditsCustomaryMessage);
        names.SaveButton.Pressed = () =>
        {
            // The last name is checked only if the first one is there, so one press complains
            // about one field.
            if (IsMissing(names.First, "Please Enter First Name!") || IsMissing(names.Last, "Please Enter Last Name!")) return;
            Run(() => Finish(names, ApiHelper.CreateRenameRequest(Args.Id, names.First.Text, names.Last.Text)));
        };
    }

    protected void ChooseNumber()
    {
        if (!IsOpen("CORVY_JERSEY_NO_CLICKED", 4, "jersey_number")) return;
        var numbers = Show(new ShirtNumberView());
        numbers.Show(Player);
        numbers.SaveButton.Pressed = () => Run(() => Finish(numbers, ApiHelper.UpdateJerseyNumber(Args.Id, numbers.Chosen)));
    }

    protected void ChooseColours()
    {
        if (IsOpen("CORVY_JERSEY_COLOR_CLICKED", 4, "jersey_color")) Game.Go(new ToPressOffice());
    }

    protected async Task ChooseHome()
    {
        if (await Request(ApiHelper.GetPlayerRegionChangeData(Args.Id)) is not { } places) return;
        // Must come before the popup: a cost of -1 marks a player who can't move, and any balance
        // from 0 up would pass the comparison in the move handler.
        if (places.CreditsRequired == -1)
        {
            Game.Dialogs.Tell("New home", "Not eligible to change region. A player moves once in his life.");
            return;
        }
        var countries = places.Countries;
        var home = Show(new RegionView());
        // The list starts with its first country if the player's own isn't in it. From then on,
        // chosen follows the selection, while own stays as it is.
        int own = Math.Max(0, countries.FindIndex(country => country.Name == Player.Country)), chosen = own;
        home.Show(Player, [.. countries.Select(country => country.Name)], own, places.CreditsRequired);
        home.Countries.Changed += country =>
        {
            // Must be set before ShowRegions, which reads the regions of the chosen country.
            chosen = country;
            ShowRegions(Game.Dice.Between(0, countries[country].Regions.Count));
        };
        home.Region.Changed += _ => ShowWay();
        ShowRegions(Math.Max(0, countries[own].Regions.FindIndex(region => region.Id == Player.RegionId)));
        home.MoveButton.Pressed = () =>
        {
            // The balance is compared again at each press. With a cost of 50 and a balance of 30,
            // the first press shows the toast and turns the button into a way to the shop, and the
            // second goes there. Once the balance is 50 or more, a press moves the player.
            if (Game.Manager.Credits >= places.CreditsRequired) Run(() => Move(home, Region().Id));
            else if (home.OffersGlintcoins) Game.Go(new ToGlintcoins("PlayerProfile"));
            else
            {
                Game.Dialogs.ShowToast("Not Enough Glintcoins");
                home.OffersGlintcoins = true;
            }
        };

        void ShowRegions(int region)
        {
            home.ShowRegions([.. countries[chosen].Regions.Select(region => region.Name)], region);
            ShowWay();
        }

        // A negative index, when no region is chosen, counts as the first region.
        RegionData Region() => countries[chosen].Regions[Math.Max(0, home.Region.Chosen)];

        void ShowWay() => home.MoveButton.Offer(Region().Id != Player.RegionId, Refusals.IsAtHomeThere);
    }

    async Task Move(RegionView home, int region)
    {
        // Without an answer the popup stays open, so the manager can try again or choose another
        // region.
        if (await Request(ApiHelper.ChangeRegion(Args.Id, region)) is not { } answer) return;
        home.Leave();
        Game.Dialogs.ShowToast(answer);
        Game.Go(new ToHome());
    }

    protected async Task Fire()
    {
        // The lower price counts only if it is above 0. With 0 and a recommended price of 12000,
        // the question mentions 12000; if both are 0, it mentions no price.
        long price = Profile.LowerPrice > 0 ? Profile.LowerPrice : Player.RecommendedPrice;
        string loss = price > 0 ? $"\nOther clubs may pay {Format.Money(price)} for him." : "";
        string question = $"Are you sure you want to Fire {Player.Name}? This action cannot be undone.{loss}";
        if (!await Game.Dialogs.Confirms("Fire", question, no: "Cancel", loses: true)) return;
        if (await Request(ApiHelper.SubmitFire(Args.Id)) is not { } answer) return;
        Game.Dialogs.ShowToast(answer);
        // the manager can't go back to the page of this player
        Game.Go(new ToPlayers { DontAddLastPageToStack = true });
    }
}
