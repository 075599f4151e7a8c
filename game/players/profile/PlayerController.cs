namespace Vantrel.Game;

public sealed class PlayerController : PlayerPageController<PlayerView, ToPlayer>
{
    bool IsOwn => Player.TeamId == Game.CurrentUserData?.TeamId;

    protected override void Start()
    {
        View.SellButton.Pressed = Sell;
        View.ImproveButton.Pressed = Improve;
        View.CompareButton.Pressed = View.Contract.Compare.Pressed = () => Run(Compare);
        View.MarkButton.Pressed = View.Contract.Mark.Pressed = () => Run(async () =>
        {
            await Mark();
            TellMark();
        });
        View.Hero.Squad.Pressed = ChooseAnother;
        View.RenameOffer.Pressed = View.Contract.NameButton.Pressed = Rename;
        View.Contract.NumberButton.Pressed = ChooseNumber;
        View.Contract.ColourButton.Pressed = ChooseColours;
        View.Contract.Home.Pressed = () => Run(ChooseHome);
        View.Contract.Share.Pressed = Share;
        View.Contract.Release.Pressed = Release;
        View.Contract.Prices.Pressed = () =>
        {
            if (IsOpen("CORVY_MARKET_PRICE_CLICKED", 0, "player_market")) Game.Go(new ToMarketResearch(Given.Id));
        };
        View.Career.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Given.Id));
        Show();
    }

    protected override void ShownAgain() => Show();

    void Show() => Load<PlayerProfileData>(View, ApiHelper.PlayerProfileUrl(Given.Id, Given.ComingFromAuctionListPage), Show);

    void Show(PlayerProfileData data)
    {
        Profile = data;
        View.Show(Player, IsOwn);
        View.Hero.IsOneOfMany = data.Players.Count > 1;
        View.RenameOffer.Show(data.TimeLeftForPlayerRename, data.RenameCreditsCost);
        View.Contract.Home.Active = data.ShowRegionChangeButton;
        View.Traits.Close("The academy that teaches traits hasn't opened yet.");
        TellMark();
        View.Note = $"Player Id: {Player.Id}{(IsOwn ? "" : $" · {(data.Team.Id > 0 ? data.Team.Name : "no club yet")}")}";
        Run(async () =>
        {
            var done = await Request<PlayerProfileData>(ApiHelper.GetPlayerStatistics(Given.Id, "Career", 0), quiet: true);
            var moves = await Request<PlayerProfileData>(ApiHelper.GetPlayerTransferHistoryData(Given.Id), quiet: true);
            var learnt = IsOwn ? await Request<PlayerProfileData>(ApiHelper.GetPlayerTrainingHistoryData(Given.Id), quiet: true) : new();
            if (done != null && moves != null && learnt != null)
                View.Career.Show(Player, CareerPath.FiguresOf(Player, done.Statistics), moves.Transfers, learnt.Logs);
        });
        Explain();
    }

    /// <summary>To whoever sees a player's page for the first time.</summary>
    void Explain()
    {
        const string Told = "after_tutorial_stars_intro_popups_shown";
        if (Game.Preferences.GetInt(Told) != 0) return;
        Game.Preferences.SetInt(Told, 1);
        Tutorial.Show(
            new InPageTutorialStep("Stars indicate a player's overall abilities and are derived from his relevant skills.", View.Hero.Stars)
            {
                AfterVessiCallback = () => Game.Events.Log("AFTER_TUTORIAL_STARS_INTRO_VESSI_1"),
            },
            new InPageTutorialStep("His Form and Fitness levels have a huge impact on his Match performance too.", View.Hero.Condition));
    }

    void ChooseAnother()
    {
        if (Profile.Players.Count < 2) return;
        Game.Dialogs.ShowDropdownPopover(
            "Select Player", Profile.Players.Select(player => player.Name), dismissAllowed: true, chosen => Game.Go(new ToPlayer(Profile.Players[chosen].Id)));
    }

    void Sell()
    {
        if (Profile.ActiveTransfer.Id > 0)
        {
            Game.Go(new ToPlayerAuction(Given.Id));
            return;
        }
        var sale = Show(new SellView());
        int duration = Math.Max(0, Profile.DurationHrsOptions.FindIndex(option => $"{option.Value}" == Profile.DefaultDurationHrs));
        sale.Show(Player, Profile.ShowPlayersSoldCount ? Profile.CountOfPlayersSold : null, most: 25);
        sale.ShowDurations(
            [.. Profile.DurationHrsOptions.Select(option => option.Key)], [Profile.AgentFeeMsg24, Profile.AgentFeeMsg48, Profile.AgentFeeMsg72], duration);
        sale.DurationChosen = chosen => duration = chosen;
        sale.KeepButton.Pressed = sale.Leave;
        sale.SellButton.Pressed = () =>
        {
            if (!long.TryParse(sale.Price.Text.Replace(",", ""), out long price) || price <= 0)
            {
                Game.Dialogs.ShowToast("Please Enter Amount!");
                return;
            }
            KeyValuePair<string, string>[] form =
                [new("player_id", $"{Given.Id}"), new("selling_price", $"{price}"), new("duration_hrs", $"{Profile.DurationHrsOptions[duration].Value}")];
            Game.Dialogs.ShowConfirmationDialog(
                "Sell", $"Are you sure you want to list this player for sale for {AppHelper.FormatNumber(price)}?", "Yes", "Cancel",
                () => Run(() => Finish(sale, ApiHelper.SubmitSell(), form)), null);
        };
    }

    /// <summary>Does what a popup asks, and shows the player as he is now.</summary>
    async Task Finish(PopupView? popup, Address address, IEnumerable<KeyValuePair<string, string>>? form = null)
    {
        if (await Request<ResponseDataModel>(address, form) is not { } answer) return;
        popup?.Leave();
        Game.Dialogs.ShowToast(answer.Message ?? "");
        Show();
    }

    void Improve()
    {
        var ways = Show(new ImproveView { Player = Player.GetDisplayName() });
        Wire(ways.Training, new ToTraining());
        Wire(ways.Coach, new ToPersonalCoach(Given.Id));
        ways.Machine.Active = Profile.CanUseTimeMachine;
        ways.Machine.Pressed = () =>
        {
            ways.Leave();
            Travel();
        };
    }

    void Travel()
    {
        Game.Events.LogPurchase("7_PLAYER_TIME_MACHINE_CLICKED");
        var skills = Profile.SortedSkillToBeDisplayed;
        string skill = skills[0];
        var machine = Show(new PlayerGrowthView());
        machine.Glintcoins.Show((long)(Game.CurrentUserData?.Credits ?? 0));
        machine.Show(Player, [.. skills]);
        machine.SkillChosen = chosen => Run(() => Offer(chosen));
        machine.GrowButton.Pressed = () =>
        {
            if (machine.Wanted is not { } wanted) return;
            string level = wanted.BumpingSkillLevelName, name = Profile.SortedSkillToBeDisplayedForDropDown[skills.IndexOf(skill)];
            Game.Dialogs.ShowConfirmationDialog(
                "Confirm", $"Shall his {name} be increased to {level}? The years that it takes are gone for good.", "OK", "Cancel", () => Run(() => Grow(wanted)), null);
        };
        Run(() => Offer(skill));

        async Task Offer(string chosen)
        {
            skill = chosen;
            if (await Request<NewTimeMachinePopupData>(ApiHelper.GetTimeMachineSkillBumpData(Given.Id, chosen)) is { } offer && skill == chosen) machine.Show(chosen, offer);
        }

        async Task Grow(NewTimeMachineSkillBumpData wanted)
        {
            var address = ApiHelper.BumpSkillThroughTimeMachine(Given.Id, skill, wanted.BumpingSkillLevel);
            if (await Request<TimeMachineBumpResponseData>(address, refused: answer => Miss(answer, wanted)) == null) return;
            await machine.Travel();
            machine.Leave();
            Show();
        }
    }

    void Miss(ResponseDataModel answer, NewTimeMachineSkillBumpData wanted)
    {
        if (answer.Status != "CREDITS_REQUIRED")
        {
            Game.Dialogs.ShowToast(answer.GetErrorMessage());
            return;
        }
        Game.Events.LogPurchase("TIME_MACHINE_CREDITS_FAILED");
        float missing = wanted.BumpingCreditsRequired - (Game.CurrentUserData?.Credits ?? 0);
        Game.Dialogs.ShowConfirmationDialog(
            "Glintcoins", $"Oops, you need {missing:0.#} more Glintcoins to get to {wanted.BumpingSkillLevelName}!", "Shop", "Not now",
            () => Game.Go(new ToShop("time_machine_player_profile")), null);
    }

    void TellMark()
    {
        View.Contract.IsMarked = IsMarked;
        (View.MarkButton.Text, View.MarkButton.Icon) = IsMarked ? ("Bookmarked", Icon.Bookmark) : ("Bookmark", Icon.BookmarkOutline);
    }

    void Rename()
    {
        if (!Profile.CanBeRenamed)
        {
            Game.Dialogs.ShowToast("You Can't Rename This Player Now!");
            return;
        }
        var names = Show(new RenameView());
        names.Show(Player, Profile.RenameCreditsCost);
        names.SaveButton.Pressed = () =>
        {
            if (names.First.Text.Trim() == "") Game.Dialogs.ShowToast("Please Enter First Name!");
            else if (names.Last.Text.Trim() == "") Game.Dialogs.ShowToast("Please Enter Last Name!");
            else Run(() => Finish(names, ApiHelper.CreateRenameRequest(Given.Id, names.First.Text, names.Last.Text)));
        };
    }

    void ChooseNumber()
    {
        if (!IsOpen("CORVY_JERSEY_NO_CLICKED", 4, "jersey_number")) return;
        var numbers = Show(new ShirtNumberView());
        numbers.Show(Player);
        numbers.SaveButton.Pressed = () => Run(() => Finish(numbers, ApiHelper.UpdateJerseyNumber(Given.Id), [new("jersey_number", $"{numbers.Chosen}")]));
    }

    void ChooseColours()
    {
        if (IsOpen("CORVY_JERSEY_COLOR_CLICKED", 4, "jersey_color")) Game.Go(new ToPressOffice());
    }

    async Task ChooseHome()
    {
        if (await Request<PlayerRegionChangeData>(ApiHelper.GetPlayerRegionChangeData(Given.Id)) is not { } places) return;
        if (places.CreditsRequired == -1)
        {
            Game.Dialogs.ShowLockedPopup("New home", "Not eligible to change region. A player moves once in his life.");
            return;
        }
        var countries = places.Countries;
        var home = Show(new RegionView());
        int own = Math.Max(0, countries.FindIndex(country => country.Name == Player.Country)), chosen = own;
        home.Show(Player, [.. countries.Select(country => country.Name)], own, places.CreditsRequired);
        home.Countries.Changed += country =>
        {
            chosen = country;
            ShowRegions(Game.Dice.Between(0, countries[country].Regions.Count));
        };
        ShowRegions(Math.Max(0, countries[own].Regions.FindIndex(region => region.Id == Player.RegionId)));
        home.MoveButton.Pressed = () =>
        {
            var region = countries[chosen].Regions[Math.Max(0, home.Region.Chosen)];
            if (Game.CurrentUserData is { } manager && manager.Credits < places.CreditsRequired)
            {
                home.Leave();
                Game.Dialogs.ShowToast("Not Enough Glintcoins");
                Game.Go(new ToGlintcoins("PlayerProfile"));
            }
            else Run(() => Finish(home, ApiHelper.ChangeRegion(Given.Id, region.Id)));
        };

        void ShowRegions(int region) => home.ShowRegions([.. countries[chosen].Regions.Select(region => region.Name)], region);
    }

    void Release() => Game.Dialogs.ShowConfirmationDialog(
        "Fire", $"Are you sure you want to Fire {Player.Name}? This action cannot be undone.", "Yes", "Cancel", () => Run(Fire), null);

    async Task Fire()
    {
        if (await Request<ResponseDataModel>(ApiHelper.SubmitFire(), [new("id", $"{Given.Id}")]) is not { } answer) return;
        Game.Dialogs.ShowToast(answer.Message ?? "");
        Game.Go(new ToPlayers());
    }
}
