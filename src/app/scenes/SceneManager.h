// Opens and closes every scene of the game. Scenes form a tree: one root scene on the screen, pages below it, dialogs
// on top; a new root scene replaces the old one with everything under it, a new page replaces the other pages.
// Requests that come at a bad moment, such as the second of two quick taps, are refused.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/scenes/OpenSceneParams.h"
#include "base/Task.h"

namespace Tavrinomek::Core {

class SceneManager : public std::enable_shared_from_this<SceneManager> {
public:
    using MatchCondition = std::function<bool(const SceneNode&)>;

    static SceneManager& Instance();
    SceneManager();

    // Starts to open a scene; returns whether the request was admitted and the scene can be made.
    bool OpenScene(const OpenSceneParams& request);
    bool CanOpenScene(const OpenSceneParams& request);

    // Starts to close a dialog or a page, unless something is coming or going there: one that is coming itself closes
    // as soon as it is there, for a finger may be faster than its entry. The parent of a dialog gets its result once it
    // is gone.
    void CloseScene(SceneController& scene);

    // Closes a dialog whose answer may lead to another screen. Its parent gets it while the dialog is still open, so
    // that both leave together.
    void CloseWithScreen(SceneController& dialog);

    // Whether it is a dialog that still comes in. Until it is there, nothing of the player's closes it but an answer:
    // the second click of a double click hits whatever has come under it.
    bool IsComingDialog(SceneId scene) const;

    // Closes the dialogs that belong to no scene, also one that is still coming.
    void CloseGlobalDialogs();

    // Gives new arguments to a scene that is open already.
    bool CanReplaceSceneArgs(const std::string& endpoint) const;
    void ReplaceSceneArgs(const std::string& endpoint, std::shared_ptr<Bundle> args);

    std::shared_ptr<SceneNode> GetSceneNode(SceneController& scene);
    std::shared_ptr<SceneNode> GetRootNode();  // none while no root scene is open
    std::shared_ptr<SceneNode> GetTopNode();   // the one that takes the back key

    // Ends when the scene that matches now is gone; at once when there is none.
    Task<> WaitForNode(MatchCondition condition);

    // Throws when there is none.
    static SceneController& GetSceneController(SceneId scene);

private:
    friend class SceneController;

    // A controller tells how far it has come.
    void NotifyControllerState(SceneController& scene, SceneState state);

    Task<> PerformOpenScene(OpenSceneParams request, SceneLoad load);
    Task<SceneNodes> StartReplacement(const OpenSceneParams& request, std::shared_ptr<SceneNode> base,
                                      std::shared_ptr<SceneNode> opened);
    static std::shared_ptr<SceneController> FindOpened(SceneId scene);
    std::shared_ptr<SceneNode> CreateSceneNode(SceneId scene, const OpenSceneParams& request,
                                               std::shared_ptr<SceneNode> base);
    void NotifyChildren(SceneController& parent);
    void EnterScene(SceneNode& node);

    void CloseNode(const std::shared_ptr<SceneNode>& node);
    Task<> PerformCloseScene(std::shared_ptr<SceneNode> node);
    static void DeliverResult(SceneController& dialog);
    bool CanCloseScene(const std::shared_ptr<SceneNode>& node);

    // Lets the scenes from `node` down for which the condition holds play their exits, and those below them.
    Task<SceneNodes> PrepareToUnloadNode(std::shared_ptr<SceneNode> node, bool includeRoot, MatchCondition condition);
    Task<> StartUnloadNode(std::shared_ptr<SceneNode> node);
    Task<> PerformUnloadNode(SceneNodes nodes);
    Task<> FadeAway(SceneNodes nodes, std::string byScene);
    void CleanUpResources();
    void OnFullScreenDialogTransition(bool visible);

    std::shared_ptr<SceneNode> GetLoadedNode(SceneId scene);
    std::shared_ptr<SceneNode> GetBaseNode(const OpenSceneParams& request);
    std::shared_ptr<SceneNode> FindNodeInHierarchy(const MatchCondition& condition) const;
    SceneNodes FindNodesInHierarchy(const MatchCondition& condition) const;
    SceneNodes GetNodeTree(const std::shared_ptr<SceneNode>& node) const;  // the node first, then what is below it

    static constexpr int _defaultRootLevel = 0;
    static constexpr int _defaultDialogLevel = 128;
    static constexpr int _defaultLevelBuffer = 10;

    SceneNodes _hierarchy;  // in the order of opening
};

}  // namespace Tavrinomek::Core
