namespace Vantrel.Server;

/// <summary>The operations of a player's page, including changes such as renaming him.</summary>
sealed class PlayerEndpoints : Endpoints
{
    const int RenamePrice = 50;
    const int MovePrice = 50;

    /// <summary>The price of a new region for a player who can't move any more.</summary>
    const int CannotMove = -1;

    /// <summary>For how many days, on the world's clock, a new player can be renamed.</summary>
    public const int DaysToRename = 14;

    public PlayerEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPlayerProfile).To(OpenProfile);
        Map(ApiHelper.RenamePlayer).To(Rename);
        Map(ApiHelper.UpdateShirtNumber).To(ChangeNumber);
        Map(ApiHelper.FirePlayer).To(Release);
        Map(ApiHelper.GetTimeMachineLevels)
            .To((manager, id, skill) => World.TimeMachine.ListLevels(FindOwnPlayer(manager, id), skill));
        Map(ApiHelper.UseTimeMachine)
            .To(
                (manager, id, skill, level) =>
                    World.TimeMachine.RaiseSkill(manager, FindOwnPlayer(manager, id), skill, level)
            );
        Map(ApiHelper.GetPlayerRegionChangeData).To(ShowRegions);
        Map((int id, int regionId) => ApiHelper.ChangeRegion(id, regionId)).To(MoveToRegion);
    }

    /// <param name="fromAuction">Whether the manager has pressed the player in a list of auctions.</param>
    PlayerProfileData OpenProfile(Manager manager, int id, bool fromAuction)
    {
        var player = FindPlayer(id);
        if (fromAuction && World.Market.AuctionOf(player) is { } auction)
            RecordView(auction, manager);
        World.Notices.MarkRead(manager, PageNames.Player, id);
        return CreateProfile(manager, player);
    }

    PlayerProfileData CreateProfile(Manager manager, Cricketer player)
    {
        var club = World.Clubs.Find(player.ClubId);
        var auction = World.Market.AuctionOf(player);
        bool isOwn = player.ClubId == manager.ClubId;
        var page = new PlayerProfileData
        {
            Player = World.CardFor(manager, player),
            Team = club == null ? new() : TeamCards.Create(club, World),
            FiguresOptions = PlayerFiguresEndpoints.OptionsFor(player, World),
            BookmarkId = World.Bookmarks.IdOf(manager, "Player", player.Id),
        };
        if (auction != null)
            AddAuction(page, manager, auction);
        if (isOwn)
            AddChanges(page, manager, player);
        if (isOwn && auction == null)
            AddContract(page, manager, player);
        return page;
    }

    /// <summary>Called when a manager opens a player's page from the list of auctions.</summary>
    void RecordView(Auction auction, Manager manager)
    {
        // the seller sees how many other managers have looked
        if (auction.SellerId != manager.ClubId)
            World.Auctions.Edit(auction).Views++;
        World.Popups.Discard(manager, PopupKind.AuctionsUnlocked, PopupKind.FirstLoss, PopupKind.FirstBonus);
        World.Notices.MarkRead(manager, PageNames.PlayerAuction, auction.PlayerId);
    }

    void AddAuction(PlayerProfileData page, Manager manager, Auction auction)
    {
        bool isSeller = auction.SellerId == manager.ClubId;
        bool hasBids = auction.LeaderId != 0;
        page.Auction = AuctionCards.Create(auction, manager, World);
        page.AutoBid = AuctionCards.CreateAutoBid(World.AutoBids.OrderOf(ClubOf(manager), auction));
        page.CanTryAutoBid = AutoBids.CanTry(manager, auction);
        page.CanReportCheating = hasBids && !isSeller && !World.SuspiciousTransfers.HasReported(manager, auction);
    }

    /// <summary>Adds what the manager can change about a player, and what other clubs would pay.</summary>
    void AddChanges(PlayerProfileData page, Manager manager, Cricketer player)
    {
        page.Squad = World.SquadFor(manager, ClubOf(manager));
        page.WhyLowerPrice = World.MarketPrices.WhyLower(player);
        if (page.WhyLowerPrice != "")
            page.LowerPrice = World.MarketPrices.PriceOf(player);
        page.CanChangeRegion = player is { Loan: null, HasChangedRegion: false };
        AddRenaming(page, player);
        AddTimeMachine(page, player);
    }

    void AddRenaming(PlayerProfileData page, Cricketer player)
    {
        int timeToRename = TimeToRename(player);
        // a player can be renamed more than once, but after the first time, the page no longer shows how much time is
        // left
        bool hasBeenRenamed = player.NamedAt >= player.JoinedAt;
        page.CanBeRenamed = timeToRename > 0;
        page.TimeLeftForPlayerRename = hasBeenRenamed ? 0 : timeToRename;
        page.GlintcoinsToRename = RenamePrice;
        page.RenameNote = "You can only rename a player while he's new to your club.";
    }

    void AddTimeMachine(PlayerProfileData page, Cricketer player)
    {
        page.CanUseTimeMachine = World.TimeMachine.IsOpenTo(player);
        if (!page.CanUseTimeMachine)
            return;
        var skills = TimeMachine.SkillsOf(player).ToList();
        page.TimeMachineSkillKeys = skills.ConvertAll(skill => skill.CardKey);
        page.TimeMachineSkillNames = skills.ConvertAll(skill => skill.FullName);
    }

    /// <summary>Adds the options for selling or firing the player.</summary>
    void AddContract(PlayerProfileData page, Manager manager, Cricketer player)
    {
        var club = ClubOf(manager);
        page.WhyNotSell = World.Market.WhyNotSell(club);
        page.WhyNotFire = World.SquadSizes.WhyNotSparePlayer(club);
        page.WhoCantBuy = WhoCantBuy(manager, player);
        page.SoldPlayerCount = World.Market.CountSalesThisSeason(club);
        page.ShowSoldPlayerCount = true;
        page.AuctionHoursOptions =
        [
            .. Market.Durations.Select(duration => IntKeyValuePair.Create(FormatHours(duration.Hours), duration.Hours)),
        ];
        page.DefaultAuctionHours = $"{Market.Durations[0].Hours}";
        page.AgentFeeFor24Hours = $"The {DescribeFee(24)}";
        page.AgentFeeFor48Hours = $"More clubs see him, but the {DescribeFee(48)}";
        page.AgentFeeFor72Hours = $"More clubs see him, but the {DescribeFee(72)}";

        // auctions last for hours of the world, which pass faster than real ones. The manager sees the real time
        string FormatHours(int hours) => Quantity.OfTime(World.Clock.SecondsTo(World.Now + hours * WorldClock.Hour));
    }

    /// <param name="hours">One of the <see cref="Market.Durations"/> of an auction.</param>
    static string DescribeFee(int hours)
    {
        int fee = Market.Durations.First(duration => duration.Hours == hours).Fee;
        return $"agent takes {fee}% of the price.";
    }

    /// <summary>
    /// Returns a warning that lists the friends whose manager level is too low to buy the player, or an empty string if
    /// there are none. The seller must see it in advance, because an auction can't be cancelled.
    /// </summary>
    string WhoCantBuy(Manager seller, Cricketer player)
    {
        const int MaxNames = 3;
        var names = World
            .Friendships.FriendsOf(seller)
            .Where(friend => !friend.IsComputer && World.Market.IsClosedTo(World.Clubs[friend.ClubId], player))
            .Select(friend => friend.Name)
            .ToList();
        if (names.Count == 0)
            return "";
        if (names.Count > MaxNames)
            names = [.. names.Take(MaxNames - 1), $"{names.Count - MaxNames + 1} other friends"];
        string verb = names.Count == 1 ? "needs" : "need";
        return $"{Format.List(names)} {verb} manager level {Market.LevelFor(player)} to buy him.";
    }

    /// <summary>
    /// Returns how long a player can still be renamed, in real seconds. 0 for players on loan or on sale.
    /// </summary>
    int TimeToRename(Cricketer player)
    {
        if (player.JoinedAt == 0 || player.Loan != null || World.Market.AuctionOf(player) != null)
            return 0;
        return World.Clock.SecondsTo(player.JoinedAt + DaysToRename * WorldClock.Day);
    }

    ApiResponse Rename(Manager manager, int id, string firstName, string lastName)
    {
        World.PublicTexts.EnsureNotSilenced(manager);
        var player = FindOwnPlayer(manager, id);
        World.Loans.EnsureNotOnLoan(player);
        if (TimeToRename(player) == 0)
            throw new Refusal(Refusals.RenameNotAllowed);
        string name = Names.JoinForPlayer(firstName, lastName);
        if (player.Name == name)
            throw new Refusal("That's already his name.");

        World.Bank.ChargeGlintcoins(manager, RenamePrice, $"New name for {player.Name}");
        World.Cricketers.Edit(player);
        player.Name = name;
        player.NamedAt = World.Now;
        return new() { Message = $"His name is now {name}." };
    }

    ApiResponse ChangeNumber(Manager manager, int id, int number)
    {
        var player = FindOwnPlayer(manager, id);
        EnsureCanChooseNumber(manager, player, number);
        string message = $"{player.Name} wears number {number}";
        // a teammate who already wears the number gets this player's old one
        var wearer = World
            .PlayersOf(World.Clubs[player.ClubId])
            .FirstOrDefault(other => other != player && other.ShirtNumber == number);
        if (wearer != null)
        {
            World.Cricketers.Edit(wearer).ShirtNumber = player.ShirtNumber;
            message += $", and {wearer.Name} {wearer.ShirtNumber}";
        }
        World.Cricketers.Edit(player).ShirtNumber = number;
        return new() { Message = $"{message}." };
    }

    void EnsureCanChooseNumber(Manager manager, Cricketer player, int number)
    {
        if (!World.IsMember(manager))
            throw new Refusal("Only Corvalants can choose numbers.");
        World.Market.EnsureNotOnSale(player);
        if (number is < 1 or > ClubRules.MaxShirtNumber)
            throw new Refusal($"Numbers go from 1 to {ClubRules.MaxShirtNumber}.");
    }

    ApiResponse Release(Manager manager, int id)
    {
        var player = FindOwnPlayer(manager, id);
        World.Squads.Release(ClubOf(manager), player);
        return new() { Message = $"{player.Name} has left the club." };
    }

    PlayerRegionChangeData ShowRegions(Manager manager, int id)
    {
        if (FindOwnPlayer(manager, id).HasChangedRegion)
            return new() { GlintcoinsRequired = CannotMove };
        return new()
        {
            GlintcoinsRequired = MovePrice,
            Countries =
            [
                .. Places.AllCountries.Select(country => new Country
                {
                    Id = country.Id,
                    Name = country.Name,
                    Regions = [.. country.Regions.DistinctBy(region => region.Id)],
                }),
            ],
        };
    }

    ApiResponse MoveToRegion(Manager manager, int id, int regionId)
    {
        var player = FindOwnPlayer(manager, id);
        EnsureCanMove(player, regionId);
        // several regions of a country may share an ID: the player moves to any of them
        var regions = Places
            .AllCountries.SelectMany(country => country.Regions)
            .Where(region => region.Id == regionId)
            .ToList();
        if (regions.Count == 0)
            throw new Refusal("Please select a region!");

        World.Bank.ChargeGlintcoins(manager, MovePrice, $"New home for {player.Name}");
        var region = World.Dice.Pick(regions);
        World.Cricketers.Edit(player);
        player.HasChangedRegion = true;
        player.RegionId = region.Id;
        player.Region = region.Name;
        player.CountryId = region.CountryId;
        return new() { Message = $"{player.Name} now lives in {region.Name}." };
    }

    void EnsureCanMove(Cricketer player, int regionId)
    {
        World.Loans.EnsureNotOnLoan(player);
        World.Market.EnsureNotOnSale(player);
        if (player.HasChangedRegion)
            throw new Refusal("A player can only move once.");
        if (regionId == player.RegionId)
            throw new Refusal(Refusals.PlayerAlreadyThere);
    }
}
