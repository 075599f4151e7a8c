namespace Vantrel.Server;

/// <summary>The shop, in which managers pay with Glintcoins or practice money.</summary>
sealed class Shop(World world)
{
    const int Month = 30 * WorldClock.Day;
    const int PaymentsShown = 60;
    const int MaxYouthAge = 19 * Player.DaysAYear;

    /// <summary>
    /// The price of a young player in the lowest division, in Glintcoins. In higher divisions, he is better and costs
    /// more.
    /// </summary>
    const int BaseYouthPrice = 5;

    /// <summary>
    /// The strength of the first young player on sale, relative to the median in the manager's league, and how much
    /// stronger and younger each further one is.
    /// </summary>
    const float FirstYouthStrength = .8f;
    const float StrengthPerYouth = .03f;
    const int DaysYoungerPerYouth = Player.DaysAYear / 5;

    /// <summary>The number of kits that managers can buy at once instead of one.</summary>
    const int KitsInBulk = 5;

    /// <summary>The ID of the cheapest kit. A manager's first one is free, to show what kits contain.</summary>
    const int CheapestKitId = 1;

    /// <summary>
    /// The kits of coach cards on sale in the lowest, the middle and the highest divisions. All kits give about the
    /// same number of coach points per Glintcoin. The more expensive ones hold fewer but better cards for their price:
    /// they are for managers whose players can't use many more cards this season.
    /// </summary>
    static readonly (int Cost, KitPlan Plan)[][] kits =
    [
        [
            (2, new(1, "Pioneer kit", [new(1, 2), new(2, 1)], (3, .25f))),
            (5, new(2, "Ultimate kit", [new(2, 3), new(3, 1)], (4, .25f))),
        ],
        [
            (2, new(1, "Pioneer kit", [new(2, 2), new(3, 1)], (4, .2f))),
            (5, new(2, "Ultimate kit", [new(3, 3), new(4, 1)], (5, .2f))),
        ],
        [
            (2, new(1, "Pioneer kit", [new(3, 2)], (4, .25f))),
            (5, new(2, "Ultimate kit", [new(3, 3), new(4, 2)], (5, .3f))),
        ],
    ];

    static readonly PowerUpPack[] powerUps =
    [
        new() { PowerUpCount = 1, GlintcoinsRequired = 2 },
        new() { PowerUpCount = 5, GlintcoinsRequired = 8 },
        new() { PowerUpCount = 10, GlintcoinsRequired = 14 },
    ];

    static bool IsFree(Manager manager, KitPlan plan) => plan.Id == CheapestKitId && !manager.Shopping.HasHadFreeKit;

    (int Cost, KitPlan Plan)[] KitsFor(Manager manager) => kits[world.Kits.RankOf(manager)];

    public ShopPage CreatePage(Manager manager) =>
        new()
        {
            CoachKits = [.. KitsFor(manager).Select(kit => CreateKitCard(manager, kit.Plan, kit.Cost))],
            WhyNoCards = world.CoachCards.WhyNotAdd(manager),
            DivisionName = world.LeagueOf(manager) is { IsOfNewcomers: false } league
                ? Format.Roman(league.Division)
                : "",
            YouthOffer = YouthFor(manager),
            PowerUpPacks = [.. powerUps],
            SecondsUntilPowerUp = world.Clock.SecondsToTomorrow,
            CanCollectDailyKit = world.DailyKits.IsWaiting(manager),
            PowerUpKits = world.PowerUpKits.OfferTo(manager),
            CanBuyPowerUpKits = true,
            DailyOffer = world.CardsOfTheDay.OfferTo(manager),
            SecondsUntilGlintcoinPack = HasHadGlintcoins(manager) ? world.Clock.SecondsTo(world.Seasons.End) : 0,
            GlintcoinProducts = world.Options.SellsForPracticeMoney
                ? [.. PracticePackages.Glintcoins.Select(CreateGlintcoinCard)]
                : [],
        };

    static CoachKit CreateKitCard(Manager manager, KitPlan plan, int cost)
    {
        var card = plan.CreateCard();
        card.Cost = cost;
        card.ButtonText = IsFree(manager, plan) ? "Free" : "";
        return card;
    }

    static GlintcoinProduct CreateGlintcoinCard(GlintcoinPack pack) =>
        new() { ProductId = pack.ProductId, Glintcoins = pack.Glintcoins };

    /// <summary>Whether the manager has bought this season's pack of Glintcoins.</summary>
    bool HasHadGlintcoins(Manager manager) => manager.Shopping.LastGlintcoinSeason == world.Calendar.Season;

    /// <param name="number">How many kits to buy: 1 or <see cref="KitsInBulk"/>.</param>
    public KitRewards BuyKits(Manager manager, int id, int number)
    {
        var (cost, plan) = Array.Find(KitsFor(manager), kit => kit.Plan.Id == id);
        if (plan == null)
            throw new Refusal("This kit isn't sold any more.");
        if (number is not (1 or KitsInBulk))
            throw new Refusal("You can buy one kit or five at a time.");
        world.CoachCards.EnsureNotFull(manager);
        string reason = number == 1 ? plan.Name : $"{number} × {plan.Name}";
        if (number == 1 && IsFree(manager, plan))
            world.Managers.Edit(manager).Shopping.HasHadFreeKit = true;
        else
            world.Bank.ChargeGlintcoins(manager, cost * number, reason);
        return OpenKits(manager, plan, number, reason);
    }

    /// <summary>Opens several kits, and adds up their contents.</summary>
    KitRewards OpenKits(Manager manager, KitPlan plan, int number, string reason)
    {
        var total = new KitRewards();
        for (int i = 0; i < number; i++)
        {
            var kit = world.Kits.Open(manager, plan, reason);
            total.Money += kit.Money;
            total.Glintcoins += kit.Glintcoins;
            total.CoachCards.AddRange(kit.CoachCards);
        }
        return total;
    }

    /// <summary>
    /// The strength of the next young player on sale. The last one is as strong as the better recruits of an epic
    /// jersey.
    /// </summary>
    float StarsFor(Manager manager)
    {
        float strength = FirstYouthStrength + StrengthPerYouth * manager.Shopping.YouthsBought;
        return world.Scouts.MedianStrengthOf(world.Clubs[manager.ClubId]) * strength;
    }

    YouthOffer YouthFor(Manager manager) =>
        new()
        {
            Cost = BaseYouthPrice * world.Pyramid.PrizeFactorOf(world.Clubs[manager.ClubId]),
            AvailableCount = ClubRules.MaxYouthPurchases - manager.Shopping.YouthsBought,
            Age = MaxYouthAge - manager.Shopping.YouthsBought * DaysYoungerPerYouth,
            MinStars = Math.Max(1, (int)StarsFor(manager)),
            MinWorth = Ratings.MinWorthOfYouth(StarsFor(manager)),
            WhyNoRoom = world.SquadSizes.WhyNotAdd(world.Clubs[manager.ClubId]),
        };

    public Player BuyYouth(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var offer = YouthFor(manager);
        float stars = StarsFor(manager);
        if (offer.AvailableCount <= 0)
            throw new Refusal(Refusals.NoMoreYouths);
        world.SquadSizes.EnsureNotFull(club);
        world.Bank.ChargeGlintcoins(manager, offer.Cost, "A young player");
        world.Managers.Edit(manager).Shopping.YouthsBought++;
        var youth = world.Squads.AddYouth(world.Clubs.Edit(club), stars, offer.Age);
        // at full price, a manager could turn a few Glintcoins into more club money than a season brings
        world.MarketPrices.RecordPurchase(youth, paid: 0);
        return world.CardOf(youth);
    }

    /// <summary>Sells power-ups. Only newcomers can buy them: other managers just get the free ones.</summary>
    public void BuyPowerUps(Manager manager, int quantity)
    {
        if (!world.Qualifiers.IsNewcomer(world.Clubs[manager.ClubId]))
            throw new Refusal("Only newcomers can buy power-ups. You get a free one every day.");
        var pack = Array.Find(powerUps, pack => pack.PowerUpCount == quantity)
            ?? throw new Refusal("There is no such pack.");
        world.Bank.ChargeGlintcoins(manager, pack.GlintcoinsRequired, Quantity.Of(quantity, "power-up"));
        for (int i = 0; i < quantity; i++)
            world.PowerUps.Give(manager);
    }

    /// <summary>
    /// Gives the manager a product for practice money. Nothing is charged, because practice money is unlimited.
    /// </summary>
    public string BuyForPracticeMoney(Manager manager, string product)
    {
        if (!world.Options.SellsForPracticeMoney)
            throw new Refusal("Nothing is sold for practice money here.");
        if (PracticePackages.Glintcoins.FirstOrDefault(pack => pack.ProductId == product) is { } glintcoinPack)
            return GiveGlintcoins(manager, glintcoinPack.Glintcoins);
        if (world.SpecialOffers.Buy(manager, product) is { } message)
            return message;
        if (PracticePackages.Memberships.FirstOrDefault(pack => pack.ProductId == product) is { } membership)
            return ExtendMembership(manager, membership.Months);
        throw new Refusal("This isn't for sale.");
    }

    string GiveGlintcoins(Manager manager, int count)
    {
        if (HasHadGlintcoins(manager))
            throw new Refusal("You've had this season's pack of Glintcoins. There's another one next season!");
        world.Bank.PayGlintcoins(manager, count, $"Pack of {count} Glintcoins");
        world.Managers.Edit(manager).BoughtGlintcoins += count;
        manager.Shopping.LastGlintcoinSeason = world.Calendar.Season;
        return $"{count} Glintcoins are yours.";
    }

    string ExtendMembership(Manager manager, int months)
    {
        string message = world.IsMember(manager)
            ? $"You have {Quantity.Of(months, "more month")} of membership."
            : "Welcome to the Corvalants!";
        // new months are added to the remaining ones
        long start = Math.Max(manager.MemberUntil, world.Clock.Unix);
        world.Managers.Edit(manager).MemberUntil = start + months * Month;
        world.Popups.Discard(manager, PopupKind.FormRefreshTrial);
        return message;
    }

    public MembersAroundData CountMembersAround(Manager manager)
    {
        var page = new MembersAroundData { AmongFriends = world.Friendships.FriendsOf(manager).Count(IsOtherMember) };
        if (world.LeagueOf(manager) is { } league)
            page.InLeague = league
                .Table.Where(standing => world.IsHumanClub(standing.ClubId))
                .Count(standing => IsOtherMember(world.ManagerOf(standing.ClubId)));
        if (world.Alliances.AllianceOf(manager) is { } alliance)
            page.InAlliance = world.Alliances.ManagersOf(alliance).Count(IsOtherMember);
        return page;

        bool IsOtherMember(Manager other) => other != manager && world.IsMember(other);
    }

    public GlintcoinsPage CreateGlintcoinsPage(Manager manager) =>
        new()
        {
            BoughtGlintcoins = manager.BoughtGlintcoins,
            EarnedGlintcoins = manager.Glintcoins - manager.BoughtGlintcoins,
            Payments =
            [
                .. world
                    .Bank.PaymentsOf(world.Clubs[manager.ClubId], PaymentCurrency.Glintcoins)
                    .Reverse()
                    .Take(PaymentsShown)
                    .Select(payment => new GlintcoinPayment
                    {
                        DateText = Quantity.Ago(world.Clock.Unix - world.Clock.UnixOf(payment.At)),
                        Description = payment.Description,
                        AmountText = payment.Amount > 0 ? $"+{payment.Amount}" : $"−{-payment.Amount}",
                    }),
            ],
        };
}

/// <summary>The purchases of a manager that change what the shop offers them.</summary>
sealed class ShopBook : IManagerData
{
    public int YouthsBought,
        PowerUpKits;
    public bool HasHadFreeKit;

    /// <summary>The season in which the manager last bought a pack of Glintcoins.</summary>
    public int LastGlintcoinSeason;

    public IManagerData Import(ImportContext context) =>
        new ShopBook
        {
            YouthsBought = Math.Clamp(YouthsBought, 0, ClubRules.MaxYouthPurchases),
            PowerUpKits = ImportContext.LimitCount(PowerUpKits),
            HasHadFreeKit = HasHadFreeKit,
            LastGlintcoinSeason = context.SeasonOf(LastGlintcoinSeason),
        };
}

sealed partial class Manager
{
    public ShopBook Shopping = new();
}

sealed partial class World
{
    public Shop Shop => field ??= Component<Shop>();
}
