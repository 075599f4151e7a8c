namespace Vantrel.Server;

/// <summary>The page of the youth scout.</summary>
sealed class ScoutArea : Area
{
    public ScoutArea(World world) : base(world)
    {
        On(ApiHelper.YouthScoutPageUrl, Page);
        On(ApiHelper.PullScoutPlayerUrl, manager => new RecruitPlayerData { NewRecruit = Write(World.Scouts.Send(manager, Call.Form.Number("scout_level"))) });
        On(ApiHelper.SignYouthPlayerUrl, manager => new ScoutSignInPlayerModel { PlayerId = World.Scouts.Sign(manager, Call.Form.Number("recruit_id")).Id });
        On(ApiHelper.SellThePlayerBackToTheSystem, manager =>
        {
            World.Scouts.Sell(manager, Call.Form.Number("recruit_id"));
            return new ScoutSignInPlayerModel();
        });
        On(ApiHelper.SaveScoutPreferencesUrl, manager =>
        {
            var wishes = Call.Form.Group("YouthPreference");
            int Number(string key) => Fields.NumberIn(wishes.GetValueOrDefault(key, ""));
            World.Scouts.Wish(manager, new()
            {
                CountryId = Number("country_id"), RegionId = Number("region_id"), Bats = wishes.GetValueOrDefault("batsman_type", ""), Bowls = wishes.GetValueOrDefault("bowler_type", ""),
            });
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
