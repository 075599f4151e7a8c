namespace Vantrel.Server;

/// <summary>The page of the youth scout.</summary>
sealed class ScoutArea : Area
{
    public ScoutArea(World world) : base(world)
    {
        On(ApiHelper.YouthScoutPageUrl).Answer(Page);
        On(ApiHelper.PullScoutPlayerUrl).Answer((manager, level) => new() { NewRecruit = Write(World.Scouts.Send(manager, level)) });
        On(ApiHelper.SignYouthPlayerUrl).Answer((manager, id) => new() { PlayerId = World.Scouts.Sign(manager, id).Id });
        On(ApiHelper.SellThePlayerBackToTheSystem).Answer((manager, id) =>
        {
            World.Scouts.Sell(manager, id);
            return new();
        });
        On(ApiHelper.SaveScoutPreferencesUrl).Answer((manager, bowls, bats, countryId, regionId) =>
        {
            World.Scouts.Wish(manager, new() { CountryId = countryId, RegionId = regionId, Bats = bats, Bowls = bowls });
            return new() { Message = "Your scout knows whom to look for." };
        });
    }

    ScoutPageData Page(Manager manager)
    {
        var page = World.Scouts.Show(manager);
        var wishes = manager.Scouting.Wishes;
        page.YouthScoutData = new()
        {
            CanSelectRegionAndPreferences = World.Scouts.MayWish(manager),
            WaitingRecruitedPlayers = World.Scouts.Waiting(manager) is { } recruit ? [Write(recruit)] : [],
            YouthScoutCountriesAndCorrespondingRegionsData = [.. Places.All],
            YouthPreferenceBattingStyleOptions = [Option("Any batsman", ScoutWishes.Any), Option("Left-hander", ScoutWishes.LeftHand), Option("Right-hander", ScoutWishes.RightHand)],
            YouthPreferenceBowlingStyleOptions = [Option("Any bowler", ScoutWishes.Any), Option("Pace", ScoutWishes.Seam), Option("Spin", ScoutWishes.Spin)],
            YouthPreferenceBattingStyleValue = wishes.Bats, YouthPreferenceBowlingStyleValue = wishes.Bowls,
        };
        if (Places.Region(wishes.CountryId, wishes.RegionId) is { } region)
            page.YouthScoutData.SelectedYouthPreferenceCountryAndRegionDetails =
                new() { Id = wishes.CountryId, Name = Places.Country(wishes.CountryId).Name, Regions = [region] };
        return page;
    }

    static LabelValue Option(string label, string value) => new() { Label = label, Value = value };

    YouthScoutPlayer Write(Recruit recruit)
    {
        var card = World.CardOf(World.Cricketers[recruit.PlayerId]);
        card.RecommendedPrice = recruit.Price;
        int bonus = Scouts.BonusOf(recruit);
        return new()
        {
            Id = recruit.Id, Player = card, ScoutLevel = recruit.Rarity, SigningBonus = bonus,
            AssistantManagerAdvise = $"{card.Name} is from {card.Region}. For a bonus of {AppHelper.FormatNumber(bonus)} he comes to us.",
        };
    }
}
