/*
 * Logs in through FbLoginAndroid and writes each callback down as result, code, message and name.
 * A login without initialization or under the age gate answers at once, without a frame; the
 * allowed one is given two frames before its failure is checked.
 */
namespace Twinsight.Extras.Tests;

public sealed class FbLoginTests : DeviceTest
{
    [Fact]
    public void Social_network_login_fails_before_initialization_for_children_and_on_a_desktop()
    {
        var answers = new List<string>();
        void Take(FacebookResultType result, FbLoginError error, FbUserData? data) => answers.Add($"{result} {error.Code} {error.Message} {data?.name}");
        new FbLoginAndroid().Login(Take);
        var young = new FbLoginAndroid();
        young.Initialize(isRestrictedByAge: true);
        young.Login(Take);
        Assert.Equal(["Failed -1 not initialized ", "Failed -2 age gate "], answers);

        var login = new FbLoginAndroid();
        login.Initialize(isRestrictedByAge: false);
        login.Login(Take);
        Game.Step(2);
        Assert.StartsWith("Failed -3", answers[2]);
        // The callback passed to Login still hears messages from the platform after that failure.
        // Exactly two new answers also show that the two earlier instances do not react.
        QuorDispatcherAndroid.OnMessage("Facebook_LoginFinished", """{"id":"7","name":"Ada"}""");
        QuorDispatcherAndroid.OnMessage("Facebook_LoginCancelled", "");
        Assert.Equal(["Success 0  Ada", "Canceled 0  "], answers[3..]);
    }
}
