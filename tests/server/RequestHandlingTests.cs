using System.IO.Compression;
using System.Linq.Expressions;
using System.Net;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Vantrel.Server.Tests;

public sealed class RequestHandlingTests : IDisposable
{
    readonly TestServer server = new();

    World World => server.World;
    GameClient Game => server.Game;
    Manager Manager => World.Managers.Single(manager => !manager.IsComputer);

    public void Dispose() => server.Dispose();

    [Fact]
    public void Unknown_request_gets_a_readable_message()
    {
        var response = Game.Send(new ApiRequest<ApiResponse>("/kitchen/makeTea"));

        Assert.Equal("UNKNOWN", response.Status);
        Assert.Equal("This server doesn't understand the request.", response.Message);
    }

    /// <summary>The token in a request proves who sends it.</summary>
    [Fact]
    public void Request_with_an_invalid_token_is_asked_to_log_in()
    {
        Game.Token = "1-made-up";

        var response = Game.Send(ApiHelper.RefreshDashboard());

        Assert.Equal("NOT_LOGGED_IN", response.Status);
        Assert.Equal("Please log in again!", response.Message);
        Assert.Equal(-1, response.CurrentUserData.UserId);
    }

    /// <summary>With a manager's token, anyone could play in that manager's name.</summary>
    [Fact]
    public void Log_contains_no_tokens()
    {
        Game.Token = "1-made-up";

        Game.Send(new ApiRequest<ApiResponse>("/kitchen/makeTea")); // the server logs unknown requests

        string logLine = Assert.Single(server.LogLines, line => line.Contains("makeTea"));
        Assert.DoesNotContain("made-up", logLine);
    }

    /// <summary>A server on the internet gets many such requests, which would hide what its operator should read.</summary>
    [Fact]
    public async Task Requests_of_other_programs_are_not_logged()
    {
        using var http = new HttpClient();

        await http.GetStringAsync($"{Game.ServerUrl}/index.php");

        Assert.Empty(server.LogLines);
    }

    /// <summary>Sends a request as the given version of the game, and returns the status of the response.</summary>
    async Task<string> ConnectWithVersion(int appVersion)
    {
        using var http = new HttpClient();
        string path = ApiHelper.GetLandingPage("").Path;
        string response = await http.GetStringAsync(
            $"{Game.ServerUrl}{ApiHelper.Prefix}{path}?app_version={appVersion}"
        );
        return Json.CreateFromJson<ApiResponse>(response).Status!;
    }

    [Fact]
    public async Task Server_turns_away_outdated_games()
    {
        string status = await ConnectWithVersion(ApiIdentity.MinAppVersion - 1);
        Assert.Equal(ResponseStatus.UpdateRequired, status);
    }

    /// <summary>A game that gets through has to log in first.</summary>
    [Fact]
    public async Task Server_turns_away_all_games_while_the_operator_has_closed_it()
    {
        World.Operator.Execute("close Back at noon");
        Assert.Equal(ResponseStatus.UnderMaintenance, await ConnectWithVersion(ApiIdentity.AppVersion));

        World.Operator.Execute("open");
        Assert.Equal(ResponseStatus.NotLoggedIn, await ConnectWithVersion(ApiIdentity.AppVersion));
    }

    void ExecuteAsOperator(string command)
    {
        World.Operator.Execute(command);
        World.Commit();
    }

    /// <summary>
    /// The manager who has signed up is called Ann Lee. The operator can expel managers from the server.
    /// </summary>
    [Fact]
    public void Expelled_manager_reads_the_reason()
    {
        Game.SignUp();

        ExecuteAsOperator("expel ann lee: Two clubs are one too many.");

        var response = Game.Send(ApiHelper.RefreshDashboard());
        Assert.Equal(ResponseStatus.Banned, response.Status);
        Assert.Equal("Two clubs are one too many.", response.Message);
    }

    /// <summary>
    /// The manager who has signed up is called Ann Lee. The operator can expel managers from the server.
    /// </summary>
    [Fact]
    public void Expelled_manager_can_be_readmitted()
    {
        Game.SignUp();
        ExecuteAsOperator("expel ann lee: Two clubs are one too many.");

        ExecuteAsOperator("readmit Ann Lee");

        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.RefreshDashboard()).Status);
    }

    /// <summary>The manager who has signed up is called Ann Lee.</summary>
    [Fact]
    public void Manager_can_only_be_expelled_by_full_name()
    {
        Game.SignUp();
        Assert.Equal("Nobody here has that name.", World.Operator.Execute("expel Ann: No more."));
    }

    /// <summary>
    /// A line consists of the time, a tab, the manager's ID, a tab and the event. The app's type isn't logged.
    /// </summary>
    [Fact]
    public void Each_game_event_is_logged_as_a_single_line()
    {
        const int NotSignedUp = -1;
        Game.Send(ApiHelper.LogEventOnServer("ERROR_TOAST: One\nTwo"));
        Game.SignUp();
        Game.Send(ApiHelper.LogPurchaseEventOnServer("SHOP_SEEN", appType: "TEST", sku: "kit"));

        var linesWithoutTime = server.Events.Select(line => line.Split('\t', 2)[1]);
        Assert.Equal([$"{NotSignedUp}\tERROR_TOAST: One Two", $"{Manager.Id}\tSHOP_SEEN kit"], linesWithoutTime);
    }

    /// <summary>The requests have made-up arguments. The log names those that have failed.</summary>
    [Fact]
    public void Server_answers_every_request_that_pages_can_make()
    {
        Game.SignUp();

        foreach (var request in CreateSampleRequests())
            Game.Send(request);

        Assert.DoesNotContain(server.LogLines, line => line.Contains(ApiHelper.Prefix));
    }

    /// <summary>
    /// Creates each request of <see cref="ApiHelper"/>, except those without a declared response type, which pages can't
    /// send. The manager logs out last.
    /// </summary>
    static IEnumerable<ApiRequest> CreateSampleRequests() =>
        typeof(ApiHelper)
            .GetMethods()
            .Where(method => method.ReturnType.IsGenericType)
            .OrderBy(method => method.Name == nameof(ApiHelper.LogOut))
            .Select(method =>
            {
                var argumentTypes = method.GetParameters().Select(argument => argument.ParameterType);
                var type = Expression.GetFuncType([.. argumentTypes, method.ReturnType]);
                return Arguments.CreateSample(method.CreateDelegate(type));
            });

    /// <summary>The server rolls back what a request has changed if it fails.</summary>
    [Fact]
    public void Rollback_restores_a_changed_record()
    {
        var club = World.Clubs[1];
        long moneyBefore = club.Money;
        int[] playerIdsBefore = [.. club.PlayerIds];

        World.Clubs.Edit(club).Money = 5;
        club.PlayerIds.Clear();
        World.Rollback();

        Assert.Equal(moneyBefore, club.Money);
        Assert.Equal(playerIdsBefore, club.PlayerIds);
    }

    /// <summary>The server rolls back what a request has changed if it fails.</summary>
    [Fact]
    public void Rollback_restores_a_removed_record()
    {
        var club = World.Clubs[2];

        World.Clubs.Remove(club);
        World.Rollback();

        Assert.Same(club, World.Clubs[club.Id]);
    }

    /// <summary>The server rolls back what a request has changed if it fails.</summary>
    [Fact]
    public void Rollback_removes_an_added_record()
    {
        int addedId = World.Clubs.Add(new()).Id;
        World.Rollback();

        Assert.Null(World.Clubs.Find(addedId));
    }

    [Fact]
    public void Manager_counts_as_online_even_if_the_request_was_refused()
    {
        Game.SignUp();
        World.Managers.Edit(Manager).SeenAt = 0;
        World.Commit();
        Assert.False(Manager.IsOnline(World.Clock.Unix));

        var response = Game.SetProfileField(ProfileField.Email, "not an email address");

        Assert.Equal(ResponseStatus.Error, response.Status);
        Assert.True(Manager.IsOnline(World.Clock.Unix));
    }

    [Fact]
    public void Only_the_latest_fifty_notices_are_kept()
    {
        Game.SignUp();
        for (int number = 1; number <= 60; number++)
            World.Notices.Add(Manager, $"{number}");
        World.Commit();

        // 60, 59 and so on, down to 11
        var latestFirst = Enumerable.Range(11, 50).Reverse().Select(number => $"{number}");
        Assert.Equal(latestFirst, World.Notices.NoticesOf(Manager).Select(notice => notice.Message));
    }

    /// <summary>The server ignores a charset that doesn't exist, and refuses one that isn't safe to read.</summary>
    [Theory]
    [InlineData("klingon", 200)]
    [InlineData("utf-7", 400)]
    public async Task Unsupported_request_charsets_cause_no_internal_error(string charset, int status)
    {
        var context = new DefaultHttpContext();
        context.Request.Path = "/";
        context.Request.ContentType = $"application/x-www-form-urlencoded; charset={charset}";
        context.Request.Body = new MemoryStream("a=b"u8.ToArray());

        await new HttpRequestHandler(World, [], server.LogLines.Add).ProcessRequestAsync(context);

        Assert.Equal(status, context.Response.StatusCode);
    }

    /// <summary>Responds with the text that it receives, and with the size and the last byte of each file.</summary>
    sealed class UploadEcho : Endpoints
    {
        public static string Path => ApiHelper.Prefix + ApiHelper.SubmitSupportQuestion(new(), "", "", "").Path;

        public UploadEcho(World world)
            : base(world) =>
            Map((string issue) => ApiHelper.SubmitSupportQuestion(new(), "", "", issue))
                .To(issue =>
                {
                    var files = Call.Files.Select(file =>
                        $"{file.Field}: {file.Bytes.Length} bytes, the last is {file.Bytes[^1]}"
                    );
                    return new() { Message = string.Join('\n', [issue, .. files]) };
                });
    }

    /// <summary>Lets <see cref="UploadEcho"/> answer a request, and returns the body of the response.</summary>
    async Task<MemoryStream> SendToEcho(HttpContext context, HttpContent form)
    {
        var response = new MemoryStream();
        context.Request.Path = UploadEcho.Path;
        context.Request.ContentType = $"{form.Headers.ContentType}";
        context.Request.Body = form.ReadAsStream();
        context.Response.Body = response;
        await new HttpRequestHandler(World, [new UploadEcho(World)], server.LogLines.Add).ProcessRequestAsync(context);
        return response;
    }

    static MultipartFormDataContent CreateFormWithFile(string text, int length, byte lastByte = 0)
    {
        var bytes = new byte[length];
        bytes[^1] = lastByte;
        return new() { { new StringContent(text), "issue" }, { new ByteArrayContent(bytes), "file_name", "me.png" } };
    }

    /// <summary>The response repeats what has arrived.</summary>
    [Fact]
    public async Task Uploaded_file_arrives_with_its_form()
    {
        using var form = CreateFormWithFile(text: "Look!", length: 100_000, lastByte: 7);
        var context = new DefaultHttpContext();

        var response = await SendToEcho(context, form);

        Assert.Equal(200, context.Response.StatusCode);
        Assert.Equal(["Look!", "file_name: 100000 bytes, the last is 7"], ReadMessage(response).Split('\n'));
    }

    [Fact]
    public async Task File_that_is_too_large_is_refused()
    {
        using var form = CreateFormWithFile(text: "Look!", length: Upload.MaxBytes + 1);
        var context = new DefaultHttpContext();

        var response = await SendToEcho(context, form);

        Assert.Equal(400, context.Response.StatusCode);
        Assert.DoesNotContain("Look!", Encoding.UTF8.GetString(response.ToArray()));
    }

    /// <summary>Compression takes longer than it saves for short answers, and for games on the same machine.</summary>
    [Theory]
    [InlineData("192.0.2.7", "gzip, deflate, br", 10_000, true)]
    [InlineData("192.0.2.7", "gzip, deflate, br", 10, false)]
    [InlineData("192.0.2.7", "gzip", 10_000, false)]
    [InlineData("127.0.0.1", "gzip, deflate, br", 10_000, false)]
    public async Task Only_long_answers_to_remote_games_are_compressed(
        string address,
        string encodings,
        int length,
        bool isCompressed
    )
    {
        string text = new('x', length);
        using var form = new FormUrlEncodedContent([new("issue", text)]);
        var context = CreateContext(address, encodings);

        var response = await SendToEcho(context, form);

        Assert.Equal(isCompressed, context.Response.Headers.ContentEncoding == "br");
        Assert.Equal(response.Length, context.Response.ContentLength);
        Assert.Equal(text, ReadMessage(response, isCompressed));
    }

    static DefaultHttpContext CreateContext(string address, string encodings)
    {
        var context = new DefaultHttpContext();
        context.Connection.RemoteIpAddress = IPAddress.Parse(address);
        context.Request.Headers.AcceptEncoding = encodings;
        return context;
    }

    static string ReadMessage(MemoryStream response, bool isCompressed = false)
    {
        response.Position = 0;
        using var reader = new StreamReader(
            isCompressed ? new BrotliStream(response, CompressionMode.Decompress) : response
        );
        return Json.CreateFromJson<ApiResponse>(reader.ReadToEnd()).Message!.Trim();
    }
}
