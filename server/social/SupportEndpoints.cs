namespace Vantrel.Server;

/// <summary>The support page: a manager's questions, and whether they are resolved.</summary>
sealed class SupportEndpoints : Endpoints
{
    public SupportEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetSupportQuestions).To(ShowQuestions);
        Map(ApiHelper.SubmitSupportQuestion).To(Ask);
        Map(ApiHelper.ResolveSupportQuestion)
            .To((manager, id) => RespondAfter(() => World.SupportDesk.Resolve(manager, id)));
        Map(ApiHelper.SendDeviceFacts).To(SaveDevice);
    }

    SupportData ShowQuestions(Manager manager) =>
        new() { Tickets = World.SupportDesk.QuestionsOf(manager).ConvertAll(CreateCard) };

    ApiResponse Ask(Manager manager, DeviceForm device, string category, string number, string issue)
    {
        byte[]? picture = Call.Files.FirstOrDefault(file => file.Field == "file_name")?.Bytes;
        World.SupportDesk.Ask(manager, category, issue, picture, number.Trim());
        return new() { Message = "Your question has been sent. Press \"Talk\" for a first answer." };
    }

    /// <summary>
    /// Stores which device the manager plays on. If <paramref name="facts"/> is empty, the manager no longer wants to
    /// share this, and the stored description is removed.
    /// </summary>
    ApiResponse SaveDevice(Manager manager, Dictionary<string, string> facts)
    {
        string device = string.Join(", ", facts.Select(fact => $"{fact.Key} {fact.Value}"));
        if (device.Length > SupportDesk.MaxDeviceLength)
            throw new Refusal("That's too much information. Please send less.");
        World.Managers.Edit(manager).Device = device;
        return new();
    }

    static SupportTicket CreateCard(SupportQuestion question) =>
        new()
        {
            Id = question.Id,
            Issue = question.Text,
            Category = question.Category,
            ChatBoxId = question.ChatBox,
            Status = question.IsResolved ? SupportTicket.Resolved : SupportTicket.Active,
        };
}
