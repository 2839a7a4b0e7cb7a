/*
 * Enters the folder's components and assets in the engine's type table under fixed names. The
 * further template arguments list a type's bases and interfaces, as IDispatcher for
 * FrameDispatcher, and the first four lines build a chain in which each class names the one before
 * it.
 */
#include "foundation/Foundation.h"

#include "engine/core/Types.h"
#include "foundation/AssetUtils.h"
#include "foundation/CameraUtils.h"
#include "foundation/ServerLoggerProvider.h"
#include "foundation/TaskQueue.h"
#include "foundation/TransformExtensions.h"

namespace Orvane {

void RegisterFoundationTypes() {
  Types::Add<FrameDispatcher, IDispatcher>("Orvane.FrameDispatcher");
  Types::Add<CoroutineFactory, FrameDispatcher, ICoroutineFactory>("Orvane.CoroutineFactory");
  Types::Add<TaskFactory, CoroutineFactory, ITaskFactory>("Orvane.TaskFactory");
  Types::Add<TaskQueue, TaskFactory, ITaskQueue>("Orvane.TaskQueue");
  Types::Add<ServerLoggerProvider>("Orvane.ServerLoggerProvider");
  Types::Add<DestroySelf>("Orvane.DestroySelf");
  Types::Add<ShaderProcessor>("Orvane.ShaderProcessor");
  Types::Add<StringListAsset>("Orvane.StringListAsset");
}

}  // namespace Orvane
