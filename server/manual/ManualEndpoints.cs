/*
 * Answers the game's requests for help texts, release notes and operator announcements. The
 * constructor maps each request to a handler, which builds its reply from GameManual, ReleaseNotes
 * or World.Announcements. ShowSection gives out the question IDs that RateAnswer later takes
 * apart, so both must use the same formula. Opinions are looked up and recorded by the question's
 * text, not by this ID.
 */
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
        Map(ApiHelper.GetGameManualCategoryData).To(ShowSection);
        Map(ApiHelper.RateManualAnswer).To(RateAnswer);
        Map(ApiHelper.GetAppUpdates).To(() => new AppUpdatesData { Updates = [.. ReleaseNotes.Updates] });
        Map(ApiHelper.GetAnnouncementList).To((manager, offset) => ShowAnnouncements(offset));
    }

    GameManualCategoryData ShowSection(Manager manager, int id)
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

    ApiResponse RateAnswer(Manager manager, int questionId, int value)
    {
        // Undoes the ID from ShowSection: 307 leads to section 3 and index 7. This only works
        // while a section has at most 100 questions, as index 100 would run into the next
        // section's IDs.
        var section = GameManual.Sections.FirstOrDefault(section => section.Id == questionId / IdsPerSection);
        // An unknown section or an index past the end gives null here instead of an exception, so
        // both end in the same refusal.
        string? question = section?.Questions.ElementAtOrDefault(questionId % IdsPerSection).Question;
        if (question == null)
            throw new Refusal("The manual has changed. Please open it again!");
        // Any value other than 1 counts as "didn't help".
        World.Opinions.Record(manager, question, hasHelped: value == 1);
        return new() { Message = "Thank you!" };
    }

    AnnouncementPageData ShowAnnouncements(int offset)
    {
        var announcements = World.Announcements.All;
        // The offset counts announcements, not pages. With 25 of them, offset 10 has more to
        // follow (15 > 10), but offset 15 shows the last ten.
        return new()
        {
            Announcements = [.. announcements.Skip(offset).Take(AnnouncementsPerPage)],
            HasMoreAnnouncements = announcements.Count - AnnouncementsPerPage > offset,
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
