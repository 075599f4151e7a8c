namespace Vantrel.Server;

/// <summary>The operations of the game manual, the list of versions and the announcements.</summary>
sealed class ManualEndpoints : Endpoints
{
    const int AnnouncementsPerPage = 10;

    /// <summary>A question's ID is the ID of its section times this number, plus the question's index.</summary>
    const int IdsPerSection = 100;

    public ManualEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetGameManualData)
            .To(() => new GameManualData { Categories = [.. GameManual.Sections.Select(CreateCard)] });
        Map(ApiHelper.GetGameManualCategoryData).To(Read);
        Map(ApiHelper.RateManualAnswer)
            .To(
                (manager, id, value) =>
                {
                    string? question = GameManual
                        .Sections.FirstOrDefault(section => section.Id == id / IdsPerSection)
                        ?.Questions.ElementAtOrDefault(id % IdsPerSection)
                        .Question;
                    World.Opinions.Record(
                        manager,
                        question ?? throw new Refusal("The manual has changed. Please open it again!"),
                        hasHelped: value == 1
                    );
                    return new() { Message = "Thank you!" };
                }
            );
        Map(ApiHelper.GetAppUpdates).To(() => new AppUpdatesData { Updates = [.. ReleaseNotes.Updates] });
        Map(ApiHelper.GetAnnouncementList).To((manager, offset) => Announcements(offset));
    }

    GameManualCategoryData Read(Manager manager, int id)
    {
        var section = GameManual.Sections.FirstOrDefault(section => section.Id == id)
            ?? throw new Refusal("The manual has nothing about this yet.");
        return new()
        {
            Category = CreateCard(section),
            Categories = [.. GameManual.Sections.Select(CreateCard)],
            Questions =
            [
                .. section.Questions.Select(
                    (entry, i) =>
                        new GameManualQuestion
                        {
                            Id = IdsPerSection * id + i,
                            Question = entry.Question,
                            Answer = entry.Answer,
                            IsReviewed = !World.Opinions.ShouldAskAbout(manager, entry.Question),
                        }
                ),
            ],
        };
    }

    AnnouncementPageData Announcements(int offset)
    {
        var all = World.Announcements.All;
        return new()
        {
            Announcements = [.. all.Skip(offset).Take(AnnouncementsPerPage)],
            HasMoreAnnouncements = all.Count - AnnouncementsPerPage > offset,
        };
    }

    static GameManualCategory CreateCard(ManualSection section) =>
        new()
        {
            Id = section.Id,
            Name = section.Name,
            IconName = section.Icon,
        };
}
