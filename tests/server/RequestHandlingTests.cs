using System.IO.Compression;
using System.Linq.Expressions;
using System.Net;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Vantrel.Server.Tests;

public class RequestHandlingTests
{
    [Fact]
    public void Requests_that_cannot_be_served_get_a_readable_message()
    {
        using var server = new TestServer();
        var game = server.Game;

        var unknown = game.Send(ApiHelper.GetTeamsForHomeTeamSelection(1));
        Assert.Equal(("UNKNOWN", "This server doesn't understand the request."), (unknown.Status, unknown.Message));

        game.Token = "1-made-up";
        var stranger = game.Send(ApiHelper.RefreshDashboard());
        Assert.Equal(
            ("NOT_LOGGED_IN", "Please log in again!", -1),
            (stranger.Status, stranger.Message, stranger.CurrentUserData.UserId)
        );
        Assert.DoesNotContain(server.LogLines, report => report.Contains("made-up"));
    }

    [Theory]
    [InlineData(ApiIdentity.MinAppVersion - 1, "", ResponseStatus.UpdateRequired)]
    [InlineData(ApiIdentity.AppVersion, "close Back at noon", ResponseStatus.UnderMaintenance)]
    [InlineData(ApiIdentity.AppVersion, "open", ResponseStatus.NotLoggedIn)]
    public async Task Server_turns_away_outdated_games_and_all_games_during_maintenance(
        int version,
        string order,
        string status
    )
    {
        using var server = new TestServer();
        server.World.Operator.Execute(order);
        using var http = new HttpClient();
        string answer = await http.GetStringAsync(
            $"{server.Game.ServerUrl}{ApiHelper.Prefix}{ApiHelper.GetLandingPage("").Path}?app_version={version}"
        );
        Assert.Equal(status, Json.CreateFromJson<ApiResponse>(answer).Status);
    }

    [Fact]
    public void Expelled_manager_reads_the_reason_and_can_be_readmitted()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        Assert.Equal("Nobody here has that name.", server.World.Operator.Execute("expel Ann: No more."));
        server.World.Operator.Execute("expel ann lee: Two clubs are one too many.");
        server.World.Commit();
        var answer = server.Game.Send(ApiHelper.RefreshDashboard());
        Assert.Equal((ResponseStatus.Banned, "Two clubs are one too many."), (answer.Status, answer.Message));
        server.World.Operator.Execute("readmit Ann Lee");
        server.World.Commit();
        Assert.Equal(ResponseStatus.Success, server.Game.Send(ApiHelper.RefreshDashboard()).Status);
    }

    [Fact]
    public void Each_game_event_is_logged_as_a_single_line()
    {
        using var server = new TestServer();
        server.Game.Send(ApiHelper.LogEventOnServer("ERROR_TOAST: One\nTwo"));
        server.Game.SignUp();
        server.Game.Send(ApiHelper.LogPurchaseEventOnServer("SHOP_SEEN", "TEST", "kit"));
        int manager = server.World.Managers.Single(manager => !manager.IsComputer).Id;
        Assert.Equal(
            ["-1\tERROR_TOAST: One Two", $"{manager}\tSHOP_SEEN kit"],
            server.Events.Select(line => line.Split('\t', 2)[1])
        );
    }

    /// <summary>Operations without a declared response type are left out, since pages can't request them.</summary>
    [Fact]
    public void Server_answers_every_request_that_pages_can_make()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        var operations = typeof(ApiHelper)
            .GetMethods()
            .Where(method => method.ReturnType.IsGenericType)
            .OrderBy(method => method.Name == nameof(ApiHelper.LogOut));
        foreach (var operation in operations)
        {
            Type[] types =
            [
                .. operation.GetParameters().Select(argument => argument.ParameterType),
                operation.ReturnType,
            ];
            server.Game.Send(Arguments.Sample(operation.CreateDelegate(Expression.GetFuncType(types))));
        }
        Assert.DoesNotContain(server.LogLines, report => report.Contains(ApiHelper.Prefix));
    }

    [Fact]
    public void Rollback_restores_all_records_that_a_failed_action_changed()
    {
        using var server = new TestServer();
        var world = server.World;
        var club = world.Clubs[1];
        var other = world.Clubs[2];
        long money = club.Money;

        world.Clubs.Edit(club).Money = 5;
        club.PlayerIds.Clear();
        world.Clubs.Remove(other);
        int added = world.Clubs.Add(new()).Id;
        world.Rollback();

        Assert.Equal((money, 15), (club.Money, club.PlayerIds.Count));
        Assert.Same(other, world.Clubs[2]);
        Assert.Null(world.Clubs.Find(added));
    }

    [Fact]
    public void Manager_counts_as_online_even_if_the_request_was_refused()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        Assert.Equal(ResponseStatus.Error, server.Game.SetProfileField("User[email]", "nowhere").Status);
        Assert.True(server.World.Managers.Single(manager => !manager.IsComputer).IsOnline(server.World.Clock.Unix));
    }

    [Fact]
    public void Notices_stay_in_order_when_the_oldest_are_dropped()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        var manager = server.World.Managers.Single(manager => !manager.IsComputer);
        for (int i = 1; i <= 60; i++)
            server.World.Notices.Add(manager, $"{i}");
        server.World.Commit();
        Assert.Equal(
            Enumerable.Range(11, 50).Reverse().Select(i => $"{i}"),
            server.World.Notices.Of(manager).Select(notice => notice.Message)
        );
    }

    [Theory]
    [InlineData("klingon", 200)]
    [InlineData("utf-7", 400)]
    public async Task Unsupported_request_charsets_cause_no_internal_error(string charset, int status)
    {
        using var server = new TestServer();
        var context = new DefaultHttpContext();
        context.Request.Path = "/";
        context.Request.ContentType = $"application/x-www-form-urlencoded; charset={charset}";
        context.Request.Body = new MemoryStream("a=b"u8.ToArray());
        await new HttpRequestHandler(server.World, [], server.LogLines.Add).ProcessRequestAsync(context);
        Assert.Equal(status, context.Response.StatusCode);
    }

    /// <summary>Responds with the text and the sizes of the files that it receives.</summary>
    sealed class UploadEcho : Endpoints
    {
        public UploadEcho(World world)
            : base(world) =>
            Map((string issue) => ApiHelper.SubmitSupportQuestion(new(), "", "", issue))
                .To(issue =>
                    new()
                    {
                        Message =
                            $"{issue} {string.Join(' ', Call.Files.Select(file => $"{file.Field}: {file.Bytes.Length}, {file.Bytes[^1]}"))}",
                    }
                );
    }

    [Theory]
    [InlineData(100_000, 200, "Look! file_name: 100000, 7")]
    [InlineData(Upload.MaxBytes + 1, 400, null)]
    public async Task Uploaded_files_arrive_with_their_form_unless_too_large(int length, int status, string? message)
    {
        using var server = new TestServer();
        var bytes = new byte[length];
        bytes[^1] = 7;
        var form = new MultipartFormDataContent
        {
            { new StringContent("Look!"), "issue" },
            { new ByteArrayContent(bytes), "file_name", "me.png" },
        };
        var context = new DefaultHttpContext();
        var request = context.Request;
        var answer = new MemoryStream();
        request.Path = ApiHelper.Prefix + ApiHelper.SubmitSupportQuestion(new(), "", "", "").Path;
        request.ContentType = $"{form.Headers.ContentType}";
        request.Body = form.ReadAsStream();
        context.Response.Body = answer;

        await new HttpRequestHandler(
            server.World,
            [new UploadEcho(server.World)],
            server.LogLines.Add
        ).ProcessRequestAsync(context);
        Assert.Equal(status, context.Response.StatusCode);
        Assert.Equal(message, Json.TryFromJson<ApiResponse>(Encoding.UTF8.GetString(answer.ToArray()))?.Message);
    }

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
        using var server = new TestServer();
        var context = new DefaultHttpContext();
        var request = context.Request;
        var answer = new MemoryStream();
        string words = new string('x', length);
        context.Connection.RemoteIpAddress = IPAddress.Parse(address);
        request.Headers.AcceptEncoding = encodings;
        request.Path = ApiHelper.Prefix + ApiHelper.SubmitSupportQuestion(new(), "", "", "").Path;
        request.ContentType = "application/x-www-form-urlencoded";
        request.Body = new MemoryStream(Encoding.UTF8.GetBytes($"issue={words}"));
        context.Response.Body = answer;

        await new HttpRequestHandler(
            server.World,
            [new UploadEcho(server.World)],
            server.LogLines.Add
        ).ProcessRequestAsync(context);
        Assert.Equal(
            (isCompressed, answer.Length),
            (context.Response.Headers.ContentEncoding == "br", context.Response.ContentLength)
        );
        answer.Position = 0;
        using var text = new StreamReader(isCompressed ? new BrotliStream(answer, CompressionMode.Decompress) : answer);
        Assert.Equal(words, Json.CreateFromJson<ApiResponse>(text.ReadToEnd()).Message!.Trim());
    }
}
