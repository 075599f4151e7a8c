using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>The operations of a player's page, including changes such as renaming him.</summary>
sealed partial class PlayerEndpoints : Endpoints
{
    const int RenamePrice = 50;
    const int MovePrice = 50;

    /// <summary>For how many days, on the world's clock, a new player can be renamed.</summary>
    public const int DaysToRename = 14;

    /// <summary>
    /// Matches names that consist of letters in any script, combining marks, spaces, and the signs . ' ’ and -
    /// </summary>
    [GeneratedRegex(@"^[\p{L}\p{M} .'’-]+\z")]
    private static partial Regex NameSigns();

    public PlayerEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetPlayerProfile).To(Show);
        Map(ApiHelper.RenamePlayer).To(Rename);
        Map(ApiHelper.UpdateShirtNumber).To(ChangeNumber);
        Map(ApiHelper.FirePlayer).To(Release);
        Map(ApiHelper.GetTimeMachineLevels)
            .To((manager, id, skill) => World.TimeMachine.Show(FindOwnPlayer(manager, id), skill));
        Map(ApiHelper.UseTimeMachine)
            .To(
                (manager, id, skill, level) =>
                    World.TimeMachine.Travel(manager, FindOwnPlayer(manager, id), skill, level)
            );
        Map(ApiHelper.GetPlayerRegionChangeData).To(ShowRegions);
        Map((int id, int regionId) => ApiHelper.ChangeRegion(id, regionId)).To(Move);
    }

    PlayerProfileData Show(Manager manager, int id, bool fromAuction)
    {
        var player = FindPlayer(id);
        var club = World.Clubs.Find(player.ClubId);
        var auction = World.Market.Of(player);
        if (auction != null && fromAuction)
        {
            // the seller sees how many other managers have looked
            if (auction.SellerId != manager.ClubId)
                World.Auctions.Edit(auction).Views++;
            World.Popups.Discard(manager, PopupKind.AuctionsUnlocked, PopupKind.FirstLoss, PopupKind.FirstBonus);
            World.Notices.MarkRead(manager, PageNames.PlayerAuction, id);
        }
        World.Notices.MarkRead(manager, PageNames.Player, id);
        bool isOwn = player.ClubId == manager.ClubId;
        var page = new PlayerProfileData
        {
            Player = World.CardFor(manager, player),
            Team = club == null ? new() : TeamCards.Create(club, World),
            Auction = auction == null ? new() : AuctionCards.Create(auction, manager, World),
            AutoBid = AuctionCards.Create(auction == null ? null : World.AutoBids.Of(ClubOf(manager), auction)),
            CanTryAutoBid = auction != null && AutoBids.CanTry(manager, auction),
            CanReportCheating =
                auction is { LeaderId: not 0 } && !isOwn && !World.SuspiciousTransfers.HasReported(manager, auction),
            FiguresOptions = PlayerFiguresEndpoints.OptionsFor(player, World),
            BookmarkId = World.Bookmarks.IdOf(manager, "Player", id),
        };
        if (!isOwn)
            return page;
        AddChanges(page, manager, player);
        if (auction == null)
            AddContract(page, manager, player);
        return page;
    }

    /// <summary>Adds what the manager can change about a player, and what other clubs would pay.</summary>
    void AddChanges(PlayerProfileData page, Manager manager, Cricketer player)
    {
        int toRename = TimeToRename(player);
        page.Squad = World.SquadFor(manager, ClubOf(manager));
        page.WhyLowerPrice = World.MarketPrices.WhyLower(player);
        if (page.WhyLowerPrice != "")
            page.LowerPrice = World.MarketPrices.Of(player);
        // a player can be renamed more than once, but after the first time, the page no longer shows how much time is
        // left
        page.CanBeRenamed = toRename > 0;
        page.TimeLeftForPlayerRename = player.NamedAt >= player.JoinedAt ? 0 : toRename;
        page.GlintcoinsToRename = RenamePrice;
        page.RenameNote = "You can only rename a player while he's new to your club.";
        page.CanChangeRegion = player is { Loan: null, HasChangedRegion: false };
        page.CanUseTimeMachine = World.TimeMachine.IsOpenTo(player);
        var skills = page.CanUseTimeMachine ? TimeMachine.SkillsOf(player).ToList() : [];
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
        page.SoldPlayerCount = World.Market.SoldBy(club);
        page.ShowSoldPlayerCount = true;
        page.AuctionHoursOptions =
        [
            .. Market.Durations.Select(duration => IntKeyValuePair.Create(Wait(duration.Hours), duration.Hours)),
        ];
        page.DefaultAuctionHours = $"{Market.Durations[0].Hours}";
        page.AgentFeeFor24Hours = Fee(0);
        page.AgentFeeFor48Hours = Fee(1);
        page.AgentFeeFor72Hours = Fee(2);

        string Wait(int hours) => Quantity.OfTime(World.Clock.SecondsTo(World.Now + hours * WorldClock.Hour));

        string Fee(int duration)
        {
            return $"{(duration == 0 ? "The" : "More clubs see him, but the")} agent takes {Market.Durations[duration].Fee}% of the price.";
        }
    }

    /// <summary>
    /// Returns a warning that lists the friends whose manager level is too low to buy the player, or an empty string if
    /// there are none. The seller must see it in advance, because an auction can't be cancelled.
    /// </summary>
    string WhoCantBuy(Manager seller, Cricketer player)
    {
        const int Named = 3;
        var names = World
            .Friendships.Of(seller)
            .Where(friend => !friend.IsComputer && World.Market.IsClosedTo(World.Clubs[friend.ClubId], player))
            .Select(friend => friend.Name)
            .ToList();
        if (names.Count == 0)
            return "";
        if (names.Count > Named)
            names = [.. names.Take(Named - 1), $"{names.Count - Named + 1} other friends"];
        return $"{Format.List(names)} {(names.Count == 1 ? "needs" : "need")} manager level {Market.LevelFor(player)} to buy him.";
    }

    /// <summary>
    /// Returns how long a player can still be renamed, in real seconds. 0 for players on loan or on sale.
    /// </summary>
    int TimeToRename(Cricketer player) =>
        player.JoinedAt == 0 || player.Loan != null || World.Market.Of(player) != null
            ? 0
            : World.Clock.SecondsTo(player.JoinedAt + DaysToRename * WorldClock.Day);

    ApiResponse Rename(Manager manager, int id, string first, string last)
    {
        var player = FindOwnPlayer(manager, id);
        World.Loans.EnsureNotOnLoan(player);
        if (TimeToRename(player) == 0)
            throw new Refusal(Refusals.RenameNotAllowed);
        first = first.Trim();
        last = last.Trim();
        if (first == "" || last == "")
            throw new Refusal("He needs a first name and a last name.");
        if (
            first.Length > TextLimits.PlayerName
            || last.Length > TextLimits.PlayerName
            || !NameSigns().IsMatch(first + last)
        )
            throw new Refusal($"Letters only, up to {TextLimits.PlayerName} for each name.");
        if (player.Name == $"{first} {last}")
            throw new Refusal("That's already his name.");
        PublicTexts.CheckName($"{first} {last}");
        World.Bank.ChargeGlintcoins(manager, RenamePrice, $"New name for {player.Name}");
        World.Cricketers.Edit(player).Name = $"{first} {last}";
        player.NamedAt = World.Now;
        return new() { Message = $"His name is now {player.Name}." };
    }

    ApiResponse ChangeNumber(Manager manager, int id, int number)
    {
        var player = FindOwnPlayer(manager, id);
        if (!World.IsMember(manager))
            throw new Refusal("Only Corvalants can choose numbers.");
        World.Market.EnsureNotOnSale(player);
        if (number is < 1 or > ClubRules.MaxShirtNumber)
            throw new Refusal($"Numbers go from 1 to {ClubRules.MaxShirtNumber}.");
        // a teammate who already wears the number gets this player's old one
        var wearer = World
            .PlayersOf(World.Clubs[player.ClubId])
            .FirstOrDefault(other => other != player && other.ShirtNumber == number);
        if (wearer != null)
            World.Cricketers.Edit(wearer).ShirtNumber = player.ShirtNumber;
        World.Cricketers.Edit(player).ShirtNumber = number;
        return new()
        {
            Message =
                $"{player.Name} wears number {number}{(wearer == null ? "" : $", and {wearer.Name} {wearer.ShirtNumber}")}.",
        };
    }

    ApiResponse Release(Manager manager, int id)
    {
        var player = FindOwnPlayer(manager, id);
        World.Squads.Release(ClubOf(manager), player);
        return new() { Message = $"{player.Name} has left the club." };
    }

    PlayerRegionChangeData ShowRegions(Manager manager, int id) =>
        FindOwnPlayer(manager, id).HasChangedRegion
            ? new() { GlintcoinsRequired = -1 }
            : new()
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

    ApiResponse Move(Manager manager, int id, int regionId)
    {
        var player = FindOwnPlayer(manager, id);
        World.Loans.EnsureNotOnLoan(player);
        World.Market.EnsureNotOnSale(player);
        if (player.HasChangedRegion)
            throw new Refusal("A player can only move once.");
        if (regionId == player.RegionId)
            throw new Refusal(Refusals.PlayerAlreadyThere);
        // several regions of a country may share an ID, so one of them is picked at random
        var regions = Places
            .AllCountries.SelectMany(country => country.Regions)
            .Where(region => region.Id == regionId)
            .ToList();
        if (regions.Count == 0)
            throw new Refusal("Please select a region!");
        World.Bank.ChargeGlintcoins(manager, MovePrice, $"New home for {player.Name}");
        var region = World.Dice.Pick(regions);
        World.Cricketers.Edit(player).HasChangedRegion = true;
        player.RegionId = region.Id;
        player.Region = region.Name;
        player.CountryId = region.CountryId;
        return new() { Message = $"{player.Name} now lives in {region.Name}." };
    }
}
